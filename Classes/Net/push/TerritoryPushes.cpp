/*
 * Applies updates of alliance territory buildings to the world map. The routes at the bottom hand
 * each message to a handler, which first raises the matching changed flag in WorldController, then
 * lets updateMarchAndFindTile serve the player's march. If the tile is loaded, the handler copies
 * the message into the tile's record and calls redraw with the state just read. The handlers live
 * in the unnamed namespace, so they are types apart from the global classes of the same names.
 */
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "model/TerritoryRecords.h"
#include "scene/world/WorldMapView.h"

namespace
{
// A building of an alliance's territory has changed.

/** Whose row among the queues is renewed. */
enum class Renew
{
    // The row is renewed if the march stays at the building; one on the road keeps its row as it
    // is.
    stayingMarch,
    // The player's march gets its row renewed whatever its state.
    anyMarch
};

/** Tells the player's march that serves the building; gives the building's tile, if it is loaded. */
WorldCityInfo* updateMarchAndFindTile(const ValueDict* params, Renew renew)
{
    // The march and the tile are looked up apart: a message may renew the march and still give
    // null for the tile, and the other way round.
    WorldController* world = WorldController::getInstance();
    const std::string uuid = params->getText("uuid");
    MarchInfo* march = params->has("uuid") ? world->findMarch(uuid) : nullptr;
    if (march && march->isOwn())
    {
        const bool stays = march->stateType == MarchState::staying;
        if (stays)
        {
            // The number is cast without a range check, so the server's numbering must match
            // AAreaState.
            march->territoryStat = static_cast<AAreaState>(params->getInt("stat"));
            march->territoryUpdateTime = params->getDouble("updateTime");
            march->territoryStartTime = params->getDouble("startTime");
        }
        // The times are stored above before the queue is told of the march. With stayingMarch, a
        // march under way gets neither the sound nor a new row.
        if (stays || renew == Renew::anyMarch)
        {
            SoundController::sharedSound()->playEffects("world_march");
            QueueController::getInstance()->addMarchQueueInfo(uuid);
        }
    }
    return params->has("pointId") ? world->findTile(params->getInt("pointId")) : nullptr;
}

// A fortress has no flag of its own: four false flags mean a fortress, while a tower gives false,
// true, false, false.
void redraw(int index, AAreaState state, WorldCityType kind)
{
    // Without a map view the tile's record is still up to date; just the drawing is left out.
    if (WorldMapView* view = WorldMapView::instance())
        view->onRefreshAAreaBuilding(index, state, kind == WorldCityType::superMine,
                                     kind == WorldCityType::tower, kind == WorldCityType::warehouse,
                                     kind == WorldCityType::banner);
}

const ValueDict* paramsOf(ValueDict* message)
{
    return message->dict("params");
}

struct TerritoryInformationPush
{
    static void handleResponse(ValueDict* message)
    {
        WorldController* world = WorldController::getInstance();
        // Raised before the tile is looked up, so the change is noted even when the tile is not
        // loaded.
        world->fortressTileChanged = true;
        world->territoryDetailChanged = true;
        const ValueDict* params = paramsOf(message);
        WorldCityInfo* tile = updateMarchAndFindTile(params, Renew::anyMarch);
        if (!tile)
            return;
        readTerritoryBuilding(params, tile->allianceAreaInfo);
        readTerritoryOccupant(params, tile->allianceAreaOwnerInfo);
        // The fortress and the mine are redrawn by parentCityIndex, the other three kinds by
        // cityIndex.
        redraw(tile->parentCityIndex, tile->allianceAreaInfo.state, WorldCityType::fortress);
    }
};

struct TerritoryResourcePush
{
    static void handleResponse(ValueDict* message)
    {
        WorldController::getInstance()->superMineTileChanged = true;
        const ValueDict* params = paramsOf(message);
        WorldCityInfo* tile = updateMarchAndFindTile(params, Renew::stayingMarch);
        if (!tile)
            return;
        SuperMineInfo& mine = tile->superMineInfo;
        // Has to run before the two copies below, which take buildingSpeed and startTime from the
        // record filled here. A message without one of the keys leaves that gathering value as it
        // was.
        readTerritoryBuilding(params, mine);
        // Once it stands, the same two tell of the gathering.
        if (params->has("buildingSpd"))
            mine.gatherSpeed = mine.buildingSpeed;
        if (params->has("startTime"))
            mine.gatherStartTime = mine.startTime;
        params->read("tq", mine.quantity);
        redraw(tile->parentCityIndex, mine.state, WorldCityType::superMine);
    }
};

struct TerritoryTowerPush
{
    static void handleResponse(ValueDict* message)
    {
        WorldController::getInstance()->towerTileChanged = true;
        const ValueDict* params = paramsOf(message);
        WorldCityInfo* tile = updateMarchAndFindTile(params, Renew::stayingMarch);
        if (!tile)
            return;
        readTerritoryBuilding(params, tile->towerInfo);
        redraw(tile->cityIndex, tile->towerInfo.state, WorldCityType::tower);
    }
};

struct TerritoryBannerPush
{
    static void handleResponse(ValueDict* message)
    {
        WorldController::getInstance()->bannerTileChanged = true;
        const ValueDict* params = paramsOf(message);
        WorldCityInfo* tile = updateMarchAndFindTile(params, Renew::anyMarch);
        if (!tile)
            return;
        readTerritoryBuilding(params, tile->bannerInfo);
        params->read("flag", tile->bannerInfo.flag);
        // A banner has an occupant like the fortress, kept in the same allianceAreaOwnerInfo of
        // its tile.
        readTerritoryOccupant(params, tile->allianceAreaOwnerInfo);
        redraw(tile->cityIndex, tile->bannerInfo.state, WorldCityType::banner);
    }
};

struct TerritoryWarehousePush
{
    static void handleResponse(ValueDict* message)
    {
        WorldController::getInstance()->warehouseTileChanged = true;
        const ValueDict* params = paramsOf(message);
        WorldCityInfo* tile = updateMarchAndFindTile(params, Renew::stayingMarch);
        if (!tile)
            return;
        readTerritoryBuilding(params, tile->warehouseInfo);
        redraw(tile->cityIndex, tile->warehouseInfo.state, WorldCityType::warehouse);
    }
};

// The turret and flag routes also name a GlobalData member beside their handler.
const PushRoutes routes = {
    {"push.territory.update", TerritoryInformationPush::handleResponse},
    {"push.territory.resource.update", TerritoryResourcePush::handleResponse},
    {"push.territory.turret.update", TerritoryTowerPush::handleResponse, &GlobalData::territoryTowerOn},
    {"push.territory.flag.update", TerritoryBannerPush::handleResponse, &GlobalData::territoryBannerOn},
    {"push.territory.warehouse.update", TerritoryWarehousePush::handleResponse},
};
} // namespace
