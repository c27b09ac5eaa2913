/*
 * Brings the world's data up to date when a city moves, then has the map play the move; a second
 * push just opens CityCrashView. A move is first checked for its fields and its kingdom.
 * cityArrives then renews the owner's record, and settleOwnCity adds defence, fire and view
 * position for the player's own city. doTeleport comes last, when the new data is already stored.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/FunBuildController.h"
#include "controller/WorldController.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/world/CityCrashView.h"

namespace
{
/** In its new place the city is whole, and burns no more. */
void settleOwnCity(int index)
{
    GlobalData* global = GlobalData::shared();
    const FunBuildInfo* wall =
        FunBuildController::getInstance()->getFunbuildById_2(FunBuildController::wallKey);
    // Without a wall its share is 0, and only the effect's value counts.
    const float wallDefence = wall ? static_cast<float>(wall->para2) : 0;
    global->cityDefenceValue =
        static_cast<int>(wallDefence + CCCommonUtils::getEffectValueByNum(EffectId::wallDefence));
    global->cityFireEndTime = 0;
    global->cityFireBaseTime = 0;
    global->lastCityDefTime = 0;

    WorldController::getInstance()->moveOwnCity(index);
    // Read only after moveOwnCity has been given the new index, because the view point and the
    // grid type below follow from it.
    const Point city = WorldController::getInstance()->selfCityPoint;
    if (WorldMapView* view = WorldMapView::instance())
        view->m_selfViewPoint = view->m_map->getViewPointByTilePoint(city);
    post("msg_show_city_fire");
    global->cityGridType = WorldController::isInCentreZone(city) ? 0 : 2;
}

// Another player's city is put down as other, whatever relation was stored for its owner before.
void cityArrives(const ValueDict* params, int index, const std::string& ownerName)
{
    WorldController* world = WorldController::getInstance();
    if (WorldCityInfo* tile = world->findTile(index))
        params->read("srcServer", tile->srcServer);

    const bool isOwn = ownerName == player().name;
    PlayerTileInfo& owner = world->playerTileInfo[ownerName];
    owner.protectTime = params->getDouble("time");
    owner.fireTime = 0;
    owner.cityIndex = index;
    owner.level = params->getInt("l");
    owner.relation = isOwn ? WorldRelation::own : WorldRelation::other;
    if (isOwn)
        settleOwnCity(index);
}

struct WorldTeleportPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params || !params->has("i") || !params->has("t") || !params->has("o"))
            return;
        const int index = params->getInt("i");
        const int kind = params->getInt("t"); // of what is on the tile now: no city, when it has left
        const std::string owner = params->getText("o");
        // Others also move in the player's kingdom while he looks at another.
        const int shownKingdom = player().currentServerId;
        // The player's own move is taken whatever its kingdom. Another's is dropped if it names a
        // kingdom that is not on show; without "serverId" it counts as the shown one.
        if (owner != player().name && params->getInt("serverId", shownKingdom) != shownKingdom)
            return;
        // Stays -1 unless a city arrives and the push carries a flag.
        int flag = -1;
        if (kind == static_cast<int>(WorldCityType::city))
        {
            params->read("flag", flag);
            cityArrives(params, index, owner);
        }
        if (WorldMapView* view = WorldMapView::instance())
            view->doTeleport(kind, index, owner, flag);
    }
};

struct WorldCrashPush
{
    static void handleResponse(ValueDict* /*message*/) { CityCrashView::show(); }
};

const PushRoutes routes = {
    {"push.world.mv", WorldTeleportPush::handleResponse},
    {"push.world.user.crash", WorldCrashPush::handleResponse},
};
} // namespace
