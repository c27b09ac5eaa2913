/*
 * Keeps the marches on the world map in step with the server, from their start over speed-ups and
 * recalls to their end. The routes at the bottom lead to the handlers, which change the march's
 * record in WorldController, kept by uuid, and through displayState and needRedraw tell the map
 * what to show. Tiles of the shown kingdom are changed along with the march that works on them.
 * The player's own marches also go to QueueController and are posted as marchUpdate. Within a
 * handler the order counts, as later steps read what earlier ones stored.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"
#include "model/Shields.h"
#include "model/TerritoryRecords.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/WorldMapView.h"

#include <cmath>

namespace
{
WorldController* world()
{
    return WorldController::getInstance();
}

/** Null unless they name a march. */
const ValueDict* marchParams(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    // Keeps a message without a uuid away from marchInfo[uuid], which would set up a record under
    // an empty key.
    return params && params->has("uuid") ? params : nullptr;
}

bool isTerritory(WorldCityType kind)
{
    using enum WorldCityType;
    return kind == fortress || kind == superMine || kind == tower || kind == warehouse || kind == banner;
}

/** An empty text says that nobody holds the zone. */
void readHoldZone(const std::string& text, MarchInfo& march, WorldCityInfo& tile)
{
    // The tile and the march each hold a copy of the zone; both are reset or read together so that
    // they agree.
    if (text.empty())
    {
        tile.holdZoneInfo.resetData();
        march.holdZone.resetData();
        return;
    }
    const JsonRoot root = JsonItem::parse(text);
    // A text without this item leaves both copies as they were.
    if (const JsonItem* zone = JsonItem::getItem(root, "massive"))
    {
        tile.holdZoneInfo.paserJson(zone);
        march.holdZone.paserJson(zone);
    }
}

void announceChange(const std::string& uuid, const MarchInfo& march)
{
    // Marches of other players have no row in the queue and are not announced.
    if (!march.isOwn())
        return;
    QueueController::getInstance()->updateMarchQueueInfo(uuid);
    post(WorldController::marchUpdate, uuid);
}

// A new or changed march

void finishWorkOnTile(MarchInfo& march, WorldCityInfo& tile)
{
    if (march.marchType == MarchMethodType::holdZone && tile.cityType == WorldCityType::camp)
    {
        // Relies on readHoldZone having run before: the handler reads the zone first, so this asks
        // about the new holder.
        if (tile.holdZoneInfo.isHolded())
            march.displayState = MarchDisplay::zoneHeld;
        if (WorldMapView* view = WorldMapView::instance())
            view->onRefreshHoldZone(tile.cityIndex);
    }
    else if (march.marchType == MarchMethodType::clearFog)
    {
        march.denseFog.resetData();
        tile.denseFog.resetData();
        tile.cityType = WorldCityType::fogCleared;
        march.displayState = MarchDisplay::fogCleared;
    }
}

void leaveTarget(MarchInfo& march, bool isFieldEmpty)
{
    const WorldCityType target = march.targetType;
    // An emptied field shows the march as deplete, one with something left as release.
    if (target == WorldCityType::resource && march.marchType == MarchMethodType::ordinary)
        march.displayState = isFieldEmpty ? MarchDisplay::deplete : MarchDisplay::release;
    if (target == WorldCityType::monsterCamp)
        world()->clearDetail();
    if (target == WorldCityType::monsterCamp || isTerritory(target))
    {
        march.displayState = MarchDisplay::release;
        world()->releaseTileOf(march.uuid);
    }
}

/** Who attacks loses the shield. */
void breakShield(const MarchInfo& march)
{
    // The value lies in the past but above 1, so 2 > 1 still passes the test in takeOwnMarch and
    // has the map redrawn without the shield.
    constexpr double longAgo = 2;
    if (march.isOwn())
    {
        GlobalData* global = GlobalData::shared();
        global->playerInfo.protectionEndTime = 0;
        for (const int status : shieldStatuses)
            global->statusEndTimes[status] = 0;
    }
    world()->playerTileInfo[march.ownerName].protectTime = longAgo;
}

// The hint depends on what the march went out for; methods not named here return without one.
void tellOfReturnFromCity(const MarchInfo& march)
{
    using enum MarchMethodType;
    if (march.marchType == scout)
        WorldController::showMarchHint("136005", "136006", march.ownerName);
    else if (march.marchType == trade || march.marchType == warehouse)
        WorldController::showMarchHint("136014", "136015", march.ownerName);
    else if (march.marchType == joinRally)
        WorldController::showMarchHint("136009", "136010", march.ownerName);
}

bool hasSoldiers(MarchMethodType method)
{
    using enum MarchMethodType;
    // Works by exclusion: a method not listed here counts as having soldiers, a newly added one
    // too.
    return method != scout && method != trade && method != warehouse && method != dragonSteal &&
           method != dragonSupport;
}

void takeOwnMarch(const MarchInfo& march, bool isNew)
{
    if (march.stateType == MarchState::returning && march.targetType == WorldCityType::city)
        tellOfReturnFromCity(march);
    // The map forgets its marches while the game is away: one on its way home left long ago.
    if (isNew && march.stateType != MarchState::returning && hasSoldiers(march.marchType))
        TroopsController::getInstance()->retSaveBattle();
    QueueController::getInstance()->addMarchQueueInfo(march.uuid);
    post(WorldController::marchUpdate, march.uuid);

    // The shield that the map still draws over the city may be gone.
    if (march.stateType != MarchState::outbound || march.marchType != MarchMethodType::ordinary ||
        !shownMap())
        return;
    // Looked up with find, so a player without tile data gets no empty entry.
    const auto own = world()->playerTileInfo.find(player().name);
    if (own != world()->playerTileInfo.end() && own->second.protectTime > 1)
        WorldController::reloadVisibleArea();
}

/** Less is the way of the message; more is a march that did not start just now. */
void correctClock(double startTime)
{
    // The fraction is dropped before the test: a difference of 1000.9 becomes 1000 and leaves the
    // clock alone, 1001 resets it, and 10000 is left alone again.
    const double difference = std::trunc(std::abs(world()->getTime() - startTime));
    if (difference > 1000 && difference < 10000)
        world()->resetTime(startTime);
}

// A recall

AAreaState stateWithoutTroops(WorldCityType kind, AAreaState state)
{
    using enum AAreaState;
    // Asked before the kinds are told apart, since building work stops without troops for each of
    // them. After that the kind decides: a fortress under repair becomes damaged, while a tower
    // under repair keeps its state.
    if (state == building)
        return unfinished;
    if (kind == WorldCityType::superMine)
        return state == depleting ? ungarrisoned : state;
    if (kind != WorldCityType::fortress && kind != WorldCityType::banner)
        return state;
    if (state == garrisoned)
        return ungarrisoned;
    return state == repairing || state == depleting ? damaged : state;
}

void redrawLeftBuilding(const MarchInfo& march)
{
    // The start point is the tile being left, because the recall has already read the new course
    // into the march.
    WorldCityInfo& tile = world()->cityInfo[march.startPointIndex];
    const WorldCityType kind = tile.cityType;
    WorldMapView* view = WorldMapView::instance();
    const TerritoryBuildingInfo* building = findTerritoryBuilding(tile);
    // The tile must still hold the kind of building the march went for; otherwise there is nothing
    // of this march to redraw.
    if (kind != march.targetType || !view || !building)
        return;
    AAreaState state = building->state;
    // Troops of an occupant keep the state as it is. The changed state goes to the view alone; the
    // tile's record is not written.
    if (tile.allianceAreaOwnerInfo.uid.empty())
        state = stateWithoutTroops(kind, state);
    using enum WorldCityType;
    view->onRefreshAAreaBuilding(march.startPointIndex, state, kind == superMine, kind == tower,
                                 kind == warehouse, kind == banner);
}

void recallFromTarget(const std::string& uuid, MarchInfo& march)
{
    using enum WorldCityType;
    const WorldCityType target = march.targetType;
    // A march recalled from another kind of target, such as a city, holds no tile to release.
    if (target != camp && target != resource && target != monsterCamp && !isTerritory(target))
        return;
    march.displayState = MarchDisplay::release;
    world()->releaseTileOf(uuid);
    if (isTerritory(target) && march.isInShownKingdom())
        redrawLeftBuilding(march);
}

void giveUpZone(const std::string& zone, MarchInfo& march)
{
    WorldCityInfo& tile = world()->cityInfo[march.startPointIndex];
    readHoldZone(zone, march, tile);
    // Asked after readHoldZone, so it goes by the zone as the message tells it and not by what was
    // known before.
    if (!march.holdZone.isSelfHolding())
        march.displayState = MarchDisplay::zoneGivenUp;
    WorldMapView* view = WorldMapView::instance();
    if (march.marchType == MarchMethodType::holdZone && view && view->m_map)
        view->onRefreshHoldZone(tile.cityIndex);
}

struct WorldMarchPush
{
    static void handleResponse(ValueDict* message)
    {
        LOG_INFO("WorldMarchPush::handleResponse");
        const ValueDict* params = marchParams(message);
        if (!params)
            return;
        MarchInfo& march = world()->marchInfo[params->getText("uuid")];
        // Has to be asked before parse fills in the uuid: a record just made by the lookup above
        // still has an empty one.
        const bool isNew = march.uuid.empty();
        march.parse(params);
        LOG_INFO("MarchMethodType = %d", static_cast<int>(march.marchType));
        LOG_INFO("targetType = %d", static_cast<int>(march.targetType));
        // leaveTarget has no case for fogged, so the fogCleared display set by finishWorkOnTile
        // stays when the march returns.
        if (march.marchType == MarchMethodType::clearFog)
            march.targetType = WorldCityType::fogged;
        march.officer = params->getText("officer");
        march.treasureMapFinishTime = params->getDouble("treasureFinishTime");
        // Without a server in the message, the player's own march belongs to the player's
        // serverId, and another's to the server now being viewed.
        march.serverId =
            params->getInt("serverId", march.isOwn() ? player().serverId : player().currentServerId);
        march.needRedraw = true;
        // Zero means no tag yet; a march that has one keeps it through later messages.
        if (march.marchTag == 0)
            march.marchTag = world()->getMarchTag();
        LOG_INFO("logInfo:--------------worldmarchPush------------uuid----------------------%s",
                 march.uuid.c_str());
        LOG_INFO("logInfo:--------------worldmarchPush------------marchTag----------------------%d",
                 march.marchTag);

        // A stand-by tile for marches outside the shown kingdom: the steps below can write to it
        // without changing cityInfo, and it is gone when the handler ends.
        WorldCityInfo notOnShow;
        WorldCityInfo& tile =
            march.isInShownKingdom() ? world()->cityInfo[march.getTargetIndex()] : notOnShow;
        // Comes before the return is handled, because finishWorkOnTile asks the tile who holds the
        // zone.
        if (params->has("massive"))
            readHoldZone(params->getText("massive"), march, tile);
        if (march.stateType == MarchState::returning)
        {
            finishWorkOnTile(march, tile);
            // It is the presence of "empty" that counts, not its value.
            leaveTarget(march, params->has("empty"));
        }
        else if (march.stateType == MarchState::outbound && march.targetType == WorldCityType::monsterCamp &&
                 march.isOwn())
            world()->selfMarchByTile[march.endPointIndex] = march.uuid;

        // Has to come before takeOwnMarch, which looks at the protectTime set here to decide on a
        // redraw.
        if (params->has("prt"))
            breakShield(march);
        if (march.isOwn())
            takeOwnMarch(march, isNew);
        correctClock(params->getDouble("st"));
    }
};

struct WorldMarchAddPush
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* march = PushBase::paramsOf(message);
        if (!march)
            return;
        // initMarchInfo takes a list, so the single march is wrapped in one.
        ValueArray* list = ValueArray::create();
        list->add(march);
        world()->initMarchInfo(list, -1);
    }
};

struct WorldMarchCancelPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = marchParams(message);
        if (!params)
            return;
        const std::string uuid = params->getText("uuid");
        MarchInfo& march = world()->marchInfo[uuid];
        march.updateSoldiers(params);
        march.readCourse(params);
        // Needs the times that readCourse has just stored: a start at 100 and an end at 160 give a
        // march of 60.
        march.marchTime = march.endTime - march.startTime;
        march.parseMarchTime(params->getArray("mt2"));
        march.treasureMapFinishTime = 0;
        march.treasureMapTime = 0;
        march.treasureColor = 0;
        march.needRedraw = true;

        // stateType still holds the state before the recall, which tells whether the march had
        // reached its target. It must not be set to returning before this test.
        if (march.stateType == MarchState::staying)
            recallFromTarget(uuid, march);
        if (march.targetType == WorldCityType::monsterCamp)
            world()->clearDetail();
        if (params->has("massive"))
            giveUpZone(params->getText("massive"), march);
        if (march.marchType == MarchMethodType::clearFog)
        {
            world()->cityInfo[march.startPointIndex].denseFog.resetData();
            march.denseFog.resetData();
            // Set after the other displays, so for a fog march it replaces what the steps above
            // chose.
            march.displayState = MarchDisplay::fogGivenUp;
        }
        // The state changes before the announcement, so the queue and the listeners find the march
        // already returning.
        march.stateType = MarchState::returning;
        announceChange(uuid, march);
    }
};

struct WorldMarchCompetePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params)
            return;
        const Point target = WorldController::getPointByIndex(params->getInt("targetPoint"));
        const std::string place = std::string(" (X:") + CC_ITOA(target.x) + " Y:" + CC_ITOA(target.y) + ") ";
        CCCommonUtils::flyText(localText("137475", {params->getText("userName"), place}), {255, 0, 0});
    }
};

struct WorldMarchDeletePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        // Looked up with findMarch and not by index, so an unknown uuid makes no new record.
        MarchInfo* march = params ? world()->findMarch(params->getText("uuid")) : nullptr;
        if (!march)
            return;
        // The next frame finds it at home.
        march->stateType = MarchState::returning;
        march->endTime = 0;
    }
};

struct WorldMarchSpeedUpPush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = marchParams(message);
        if (!params)
            return;
        const std::string uuid = params->getText("uuid");
        // A rally that the player is in keeps to the times of the player's own march.
        if (std::string team; params->read("team", team) && !team.empty())
            for (const auto& [key, other] : world()->marchInfo)
                if (other.isOwn() && other.team == team && other.uuid != uuid)
                    return;

        // Reached unless a march of the player shares the team under another uuid. With the
        // player's march A and another's march B in one team, the message for B stops above and
        // the one for A goes on.
        MarchInfo& march = world()->marchInfo[uuid];
        march.endTime = params->getDouble("et");
        LOG_INFO("uuid = %s", uuid.c_str());
        LOG_INFO("speedUpEndTime = %lf", march.endTime);
        march.needRedraw = true;
        // The course stays as it was; the new end time and these times are what the speed-up
        // changes.
        march.parseMarchTime(params->getArray("mt2"));
        announceChange(uuid, march);
    }
};

struct WorldTrebuchetAttPush
{
    static void handleResponse(ValueDict* message)
    {
        ValueDict* params = PushBase::paramsOf(message);
        WorldMapView* view = WorldMapView::instance();
        // The attack is a thing to be seen and leaves no record here, so it is dropped while the
        // world is not on show.
        if (params && view && world()->isInWorld)
            view->trebuchetAttack(params);
    }
};

// Each key must match the server's text in full: "push.world.march" is a route of its own beside
// the longer keys that begin with it.
const PushRoutes routes = {
    {"push.world.march", WorldMarchPush::handleResponse},
    {"push.world.march.spd", WorldMarchSpeedUpPush::handleResponse},
    {"push.world.march.retreat", WorldMarchCancelPush::handleResponse},
    {"push.world.march.compete", WorldMarchCompetePush::handleResponse},
    {"push.world.march.del", WorldMarchDeletePush::handleResponse},
    {"push.kingdom.trebuchet.att", WorldTrebuchetAttPush::handleResponse},
    {"push.world.march.add", WorldMarchAddPush::handleResponse},
};
} // namespace
