#pragma once

class ValueDict;

/** Has the resources shown anew. The server knows no key for it yet. */
class UpBuildingsPush
{
public:
    static void handleResponse(ValueDict* message);
};
