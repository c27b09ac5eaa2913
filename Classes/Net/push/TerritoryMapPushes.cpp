/*
 * Carries the server's news about alliance territory to the world map, the warehouse counts and
 * the hints. Buildings are drawn or removed only while homeMap() finds the map of the player's own
 * kingdom; otherwise those pushes pass without effect. Fortresses, super mines and warehouses go
 * through addLarge() and removeLarge(), turrets and banners straight to pushAddTower(). The table
 * at the end ties the push names to the handlers, which keep no state of their own.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/TerritoryMapCommands.h"
#include "Net/push/PushBase.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/guiExt/FlySystemUpdateHint.h"

namespace
{
// Doesn't test the message, so the handlers that use it must be called with one.
ValueDict* paramsOf(ValueDict* message)
{
    return message->dict("params");
}

/** Null while the map shows another kingdom, or there is none: then there are no tiles to change. */
WorldMapView* homeMap()
{
    return GlobalData::shared()->playerInfo.isInSelfServer() ? WorldMapView::instance() : nullptr;
}

/** A fortress, a super mine or a warehouse. */
void addLarge(WorldCityType kind, int index, const std::string& allianceId = {},
              WorldResourceType resource = WorldResourceType::wood)
{
    // The kind travels as two flags, super mine and warehouse; a fortress is the case where both
    // are false.
    if (WorldMapView* view = homeMap())
        view->doAllianceArea(true, index, kind == WorldCityType::superMine, kind == WorldCityType::warehouse,
                             resource, allianceId);
}

// Must pass the same two flags as addLarge() for the same kind. The resource and the alliance id
// are fixed here, since a cancel push is handled by kind and tile alone.
void removeLarge(WorldCityType kind, int index)
{
    if (WorldMapView* view = homeMap())
        view->doAllianceArea(false, index, kind == WorldCityType::superMine, kind == WorldCityType::warehouse,
                             WorldResourceType::wood, {});
}

// Buildings come and go

struct WorldAllianceAreaPush
{
    static void handleResponse(ValueDict* message)
    {
        // The create pushes name the tile "tid", the cancel pushes "pointId"; both end up as the
        // same index argument.
        addLarge(WorldCityType::fortress, paramsOf(message)->getInt("tid"));
    }
};

struct WorldAllianceAreaCancelPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = paramsOf(message);
        // The area within "range" is reset first, then the fortress itself is removed.
        // removeLarge() looks for the map again, so it needs no check here.
        if (WorldMapView* view = homeMap())
            view->resetAAreaInfo(params->getInt("pointId"), params->getInt("range"));
        removeLarge(WorldCityType::fortress, params->getInt("pointId"));
    }
};

struct WolrdSuperMinePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = paramsOf(message);
        // The server's number is cast to the enum without a check, so the values of
        // WorldResourceType must match what the server sends.
        addLarge(WorldCityType::superMine, params->getInt("tid"), params->getText("aaid"),
                 static_cast<WorldResourceType>(params->getInt("type")));
    }
};

struct WolrdSuperMineCancelPush
{
    static void handleResponse(ValueDict* message)
    {
        removeLarge(WorldCityType::superMine, paramsOf(message)->getInt("pointId"));
    }
};

struct WolrdWareHousePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = paramsOf(message);
        // Names no resource, so addLarge() passes its default, wood.
        addLarge(WorldCityType::warehouse, params->getInt("tid"), params->getText("aaid"));
    }
};

struct WolrdWareHouseCancelPush
{
    static void handleResponse(ValueDict* message)
    {
        removeLarge(WorldCityType::warehouse, paramsOf(message)->getInt("pointId"));
    }
};

struct WolrdTowerBuildPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = paramsOf(message);
        // The last flag tells a turret, false, from a banner, true. "ttcount" goes along for
        // turrets only; banners pass 0.
        if (WorldMapView* view = homeMap())
            view->pushAddTower(true, params->getInt("tid"), params->getInt("ttcount"),
                               params->getText("aaid"), false);
    }
};

struct WolrdTowerBuildCancelPush
{
    static void handleResponse(ValueDict* message)
    {
        // The map is fetched once because two calls follow, and both are skipped without it.
        WorldMapView* view = homeMap();
        if (!view)
            return;
        const int index = paramsOf(message)->getInt("pointId");
        view->pushAddTower(false, index, 0, {}, false);
        // A turret has a range on the map besides its building, so a second call follows for the
        // same tile; a banner's cancel makes none.
        view->initTowerRange(index, false);
    }
};

struct WolrdBannerBuildPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = paramsOf(message);
        // Unlike a turret, a banner also passes on its "tflag".
        if (WorldMapView* view = homeMap())
            view->pushAddTower(true, params->getInt("tid"), 0, params->getText("aaid"), true,
                               params->getText("tflag"));
    }
};

struct WolrdBannerBuildCancelPush
{
    static void handleResponse(ValueDict* message)
    {
        // The true at the end must match the create push, as it marks the building as a banner.
        if (WorldMapView* view = homeMap())
            view->pushAddTower(false, paramsOf(message)->getInt("pointId"), 0, {}, true);
    }
};

// Changes no tiles and asks for no map, so the player reads the news wherever the game is.
struct WolrdBannerBuildCrachPush
{
    static void handleResponse(ValueDict* message)
    {
        constexpr double shownFor = 59000;
        const ValueDict* params = paramsOf(message);
        // The order matters to the text: the defending alliance comes first, the attacking one
        // second.
        const std::string text =
            localText("115546", {params->getText("defAlliance"), params->getText("atkAlliance")});
        // 59 seconds from now, in milliseconds: server time 1000 gives 1059000.
        const double end = serverTime() * 1000.0 + shownFor;
        CCCommonUtils::flySystemUpdateHint(end, true, text, FlyHintType::general);
    }
};

struct WorldAllianceRefreshPush
{
    static constexpr const char* worldAllianceRefresh = "worldAllianceRefresh"; // a notice without an object

    static void handleResponse(ValueDict* message)
    {
        // Takes the map that shownMap() gives, not homeMap(), so this handler itself makes no test
        // for the player's own kingdom. The view can be there without its tiled map, hence the
        // second test.
        WorldMapView* view = shownMap();
        if (!view || !view->m_map)
            return;
        const ValueDict* params = paramsOf(message);
        // With a "pointId" the update is given that tile's point, without one everything in view.
        view->m_map->updateDynamicMap(params->has("pointId")
                                          ? WorldController::getPointByIndex(params->getInt("pointId"))
                                          : DynamicTiledMap::allInView);
        // Posted after the update, and not at all when there was no map to update.
        post(worldAllianceRefresh);
    }
};

// What the player keeps in the warehouse

struct WorldWareHouseStorePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = paramsOf(message);
        // Storing brings both numbers, the storage and its total; retrieving, below, brings the
        // total alone.
        params->read("storage", GlobalData::shared()->territoryStorage);
        params->read("storageTotal", GlobalData::shared()->territoryStorageTotal);
    }
};

struct WorldWareHouseRetrievePush
{
    static void handleResponse(ValueDict* message)
    {
        // Leaves territoryStorage as it is, since only the total is read from this push.
        paramsOf(message)->read("storageTotal", GlobalData::shared()->territoryStorageTotal);
    }
};

// Fights for zones

struct AllianceTileAttackPush
{
    // Leaves the reading of the count to the command, so the push and the command share one way of
    // taking it.
    static void handleResponse(ValueDict* message) { AllianceTileAttackCmd::takeCount(paramsOf(message)); }
};

// The server sends these too, but they change nothing here.

struct WorldWareHouseTakeBackPush
{
    static void handleResponse(ValueDict* /*message*/) {}
};

struct SuccessAlliancetileHoldPush
{
    static void handleResponse(ValueDict* /*message*/) {}
};

struct SuccessAlliancetilePush
{
    static void handleResponse(ValueDict* /*message*/) {}
};

struct LostAlliancetilePush
{
    static void handleResponse(ValueDict* /*message*/) {}
};

// A push name must stand here to reach its handler, even one that does nothing. The turret and
// flag routes also name a GlobalData member, territoryTowerOn or territoryBannerOn; a new push for
// either kind needs the same one. The other routes name none.
const PushRoutes routes = {
    {"push.territory.create", WorldAllianceAreaPush::handleResponse},
    {"push.territory.cancel", WorldAllianceAreaCancelPush::handleResponse},
    {"push.territory.resource.create", WolrdSuperMinePush::handleResponse},
    {"push.territory.resource.cancel", WolrdSuperMineCancelPush::handleResponse},
    {"push.territory.turret.create", WolrdTowerBuildPush::handleResponse, &GlobalData::territoryTowerOn},
    {"push.territory.turret.cancel", WolrdTowerBuildCancelPush::handleResponse,
     &GlobalData::territoryTowerOn},
    {"push.territory.flag.create", WolrdBannerBuildPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.flag.cancel", WolrdBannerBuildCancelPush::handleResponse,
     &GlobalData::territoryBannerOn},
    {"push.territory.flag.crash", WolrdBannerBuildCrachPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.warehouse.create", WolrdWareHousePush::handleResponse},
    {"push.territory.warehouse.cancel", WolrdWareHouseCancelPush::handleResponse},
    {"push.warehouse.takeback", WorldWareHouseTakeBackPush::handleResponse},
    {"push.warehouse.store", WorldWareHouseStorePush::handleResponse},
    {"push.warehouse.retrieve", WorldWareHouseRetrievePush::handleResponse},
    {"push.world.al.flush", WorldAllianceRefreshPush::handleResponse},
    {"success.alliancetile.hold.push", SuccessAlliancetileHoldPush::handleResponse},
    {"success.alliancetile.push", SuccessAlliancetilePush::handleResponse},
    {"lost.alliancetile.push", LostAlliancetilePush::handleResponse},
    {"alliance.tile.attack.push", AllianceTileAttackPush::handleResponse},
};
} // namespace
