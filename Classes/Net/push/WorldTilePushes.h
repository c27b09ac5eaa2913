#pragma once

class ValueDict;

/** The push "push.world.explore". */
class ExplorePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.add.whitewalker". */
class WorldAddGhost
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.use". */
class WorldAddItemPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.get". */
class WorldProtectUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.resource.prt". */
class WorldResourceProtectUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "world.refresh". */
class WorldRefreshPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.relic.reset.time". */
class WorldRelicUpdatePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.relic.finish". */
class WorldRelicFinishPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.tower". */
class WorldTowerPush
{
public:
    static void handleResponse(ValueDict* message);
};
