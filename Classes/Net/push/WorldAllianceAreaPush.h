#pragma once

class ValueDict;

/** The push "push.territory.create". */
class WorldAllianceAreaPush
{
public:
    static void handleResponse(ValueDict* message);
};
