#pragma once

class ValueDict;

/** The push "push.world.mv". */
class WorldTeleportPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.user.crash". */
class WorldCrashPush
{
public:
    static void handleResponse(ValueDict* message);
};
