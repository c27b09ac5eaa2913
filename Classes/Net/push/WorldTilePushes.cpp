/*
 * Applies pushes about tiles, marches and soldiers to the shared world and player data, and has
 * the map redrawn where needed. Handlers that are given a tile or a march look it up and quietly
 * stop when it is not known, while others just reload the visible area. The two shield pushes
 * share updateShield and differ only in key and field. The ghost push changes the player's armies
 * and posts a tip for each entry.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"

namespace
{
constexpr float ghostTipDelay = 12.5f; // seconds

WorldController* world()
{
    return WorldController::getInstance();
}

/** The push tells the end of a shield in seconds. */
void updateShield(ValueDict* message, const char* key, double PlayerTileInfo::*endTime)
{
    // The way goes from the tile to its owner's name and on to the owner's record, and ends at the
    // first that is missing. The shield's end is kept with the owner, not with the tile.
    const ValueDict* params = PushBase::paramsOf(message);
    WorldCityInfo* tile = params && params->has("i") ? world()->findTile(params->getInt("i")) : nullptr;
    if (!tile)
        return;
    const auto owner = world()->playerTileInfo.find(tile->ownerName);
    if (owner == world()->playerTileInfo.end())
        return;
    // The factor is a double, so the product is not worked out in int: 1700000000 becomes
    // 1700000000000, which a 32-bit int could not hold.
    owner->second.*endTime = params->getInt(key) * 1000.0;
    if (WorldMapView* view = WorldMapView::instance())
        view->createCity(*tile);
}

void addGhosts(const ValueDict* entry)
{
    const std::string id = entry->getText("armyId");
    ValueDict* kind = entry->dict("armyObj");
    // An army already in the map is kept, and kind serves only to build a new one. The reference
    // leads into the map, so the lines below change the stored army.
    ArmyInfo& soldiers = GlobalData::shared()->armyMap.try_emplace(id, kind).first->second;
    // Set, not added: "free" replaces the old number, whereas the tip below shows "armyNum".
    soldiers.free = entry->getInt("free");
    soldiers.finishTime = 0;

    ValueDict* tip = ValueDict::create();
    tip->set("num", std::to_string(entry->getInt("armyNum")));
    tip->set("type", "ghostType");
    tip->set("delayTime", BoxedFloat::create(ghostTipDelay));
    tip->set("itemId", id);
    post("DELAY_TIME_COMMON_TIPS", tip);
}

struct ExplorePush
{
    static void handleResponse(ValueDict* message)
    {
        if (const ValueDict* params = PushBase::paramsOf(message))
            world()->addMonsetResearchInfo(params, true);
    }
};

struct WorldAddGhost
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        // With an error code only its text is shown, and the ghosts are not read.
        if (const std::string code = params->getText("errorCode"); !code.empty())
            CCCommonUtils::flyText(localText(code));
        else
            for (ValueDict* entry : params->records("whiteArray"))
                addGhosts(entry);
    }
};

struct WorldAddItemPush
{
    static void handleResponse(ValueDict* message)
    {
        // The content does not matter, but a null message causes no reload.
        if (message)
            WorldController::reloadVisibleArea();
    }
};

struct WorldProtectUpdatePush
{
    static void handleResponse(ValueDict* message)
    {
        updateShield(message, "pt", &PlayerTileInfo::protectTime);
    }
};

struct WorldResourceProtectUpdatePush
{
    static void handleResponse(ValueDict* message)
    {
        updateShield(message, "pt_resource", &PlayerTileInfo::resourceProtectTime);
    }
};

struct WorldRefreshPush
{
    static void handleResponse(ValueDict* /*message*/) { WorldController::reloadVisibleArea(); }
};

struct WorldRelicUpdatePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params || !params->has("id"))
            return;
        // Only the stored time changes; nothing is redrawn here.
        if (WorldCityInfo* relic = world()->findTile(params->getInt("id")))
            relic->battleTileInfo.resetTime = params->getDouble("rt");
    }
};

struct WorldRelicFinishPush
{
    static void handleResponse(ValueDict* /*message*/) { WorldController::reloadVisibleArea(); }
};

struct WorldTowerPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params || !params->has("uuid"))
            return;
        // A push for a march that is not known changes nothing.
        if (MarchInfo* march = world()->findMarch(params->getText("uuid")))
            march->readEffects(params);
    }
};

const PushRoutes routes = {
    {"world.refresh", WorldRefreshPush::handleResponse},
    {"push.world.relic.reset.time", WorldRelicUpdatePush::handleResponse},
    {"push.world.relic.finish", WorldRelicFinishPush::handleResponse},
    {"push.world.tower", WorldTowerPush::handleResponse},
    {"push.world.explore", ExplorePush::handleResponse},
    {"push.world.get", WorldProtectUpdatePush::handleResponse},
    {"push.world.resource.prt", WorldResourceProtectUpdatePush::handleResponse},
    {"push.world.use", WorldAddItemPush::handleResponse},
    {"push.add.whitewalker", WorldAddGhost::handleResponse},
};
} // namespace
