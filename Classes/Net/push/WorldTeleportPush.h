#pragma once

class ValueDict;

/** The push "push.world.mv". */
class WorldTeleportPush
{
public:
    static void handleResponse(ValueDict* message);
};
