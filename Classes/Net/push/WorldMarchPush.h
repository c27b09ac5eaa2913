#pragma once

class ValueDict;

/** The push "push.world.march". */
class WorldMarchPush
{
public:
    static void handleResponse(ValueDict* message);
};
