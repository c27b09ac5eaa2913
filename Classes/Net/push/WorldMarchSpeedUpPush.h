#pragma once

class ValueDict;

/** The push "push.world.march.spd". */
class WorldMarchSpeedUpPush
{
public:
    static void handleResponse(ValueDict* message);
};
