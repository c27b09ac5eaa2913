#pragma once

class ValueDict;

/** The push "push.world.tower". */
class WorldTowerPush
{
public:
    static void handleResponse(ValueDict* message);
};
