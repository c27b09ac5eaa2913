#pragma once

class ValueDict;

/** The push "push.world.march". */
class WorldMarchPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.march.add". */
class WorldMarchAddPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.march.retreat". */
class WorldMarchCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.march.compete". */
class WorldMarchCompetePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.march.del". */
class WorldMarchDeletePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.march.spd". */
class WorldMarchSpeedUpPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.kingdom.trebuchet.att". */
class WorldTrebuchetAttPush
{
public:
    static void handleResponse(ValueDict* message);
};
