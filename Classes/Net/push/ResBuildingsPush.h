#pragma once

class ValueDict;

/** The push "resource.time.refresh". */
class ResBuildingsPush
{
public:
    static void handleResponse(ValueDict* message);
};
