#pragma once

class ValueDict;

/** The push "push.world.res.spd". */
class ResourceSpeedPush
{
public:
    static void handleResponse(ValueDict* message);
};
