#pragma once

class ValueDict;

/** The push "push.world.al.flush". */
class WorldAllianceRefreshPush
{
public:
    static void handleResponse(ValueDict* message);
};
