#pragma once

class ValueDict;

/** The push "push.world.march.retreat". */
class WorldMarchCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};
