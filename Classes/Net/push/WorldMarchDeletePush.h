#pragma once

class ValueDict;

/** The push "push.world.march.del". */
class WorldMarchDeletePush
{
public:
    static void handleResponse(ValueDict* message);
};
