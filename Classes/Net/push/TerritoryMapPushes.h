#pragma once

class ValueDict;

/** The push "push.territory.create". */
class WorldAllianceAreaPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.cancel". */
class WorldAllianceAreaCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.world.al.flush". */
class WorldAllianceRefreshPush
{
public:
    static constexpr const char* worldAllianceRefresh = "worldAllianceRefresh"; // a notice without an object

    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.resource.create". */
class WolrdSuperMinePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.resource.cancel". */
class WolrdSuperMineCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.turret.create". */
class WolrdTowerBuildPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.turret.cancel". */
class WolrdTowerBuildCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.flag.create". */
class WolrdBannerBuildPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.flag.cancel". */
class WolrdBannerBuildCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.flag.crash". */
class WolrdBannerBuildCrachPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.warehouse.create". */
class WolrdWareHousePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.territory.warehouse.cancel". */
class WolrdWareHouseCancelPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.warehouse.store". */
class WorldWareHouseStorePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.warehouse.retrieve". */
class WorldWareHouseRetrievePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.warehouse.takeback". */
class WorldWareHouseTakeBackPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "success.alliancetile.hold.push". */
class SuccessAlliancetileHoldPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "success.alliancetile.push". */
class SuccessAlliancetilePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "lost.alliancetile.push". */
class LostAlliancetilePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "alliance.tile.attack.push". */
class AllianceTileAttackPush
{
public:
    static void handleResponse(ValueDict* message);
};
