#pragma once

class ValueDict;

/** The push "push.world.get". */
class WorldProtectUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};
