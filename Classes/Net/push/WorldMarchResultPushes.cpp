/*
 * Works out what becomes of a march once its result is known, and brings the march, its target
 * tile, the player's rewards and the march queue into line with it. A win builds a Victory, which
 * binds the march and its tile once and then branches on the kind of target; a loss turns the
 * march home in one straight run. Both change the march held by the shared WorldController.
 * Rewards and queue come last and only for the player's own marches, since the queue step of a win
 * depends on the state set before it.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/world/WorldMapView.h"

#include <algorithm>

namespace
{
// Milliseconds that the map needs to play things out
constexpr double fightDelay = 2000;
constexpr double monsterDelay = 10000;
constexpr double blackKnightDelay = 8000;

// Kinds of tiles that marches can take, but of which the map knows nothing else
constexpr auto plainSite = static_cast<WorldCityType>(4);
constexpr auto contestedSite = static_cast<WorldCityType>(5);

WorldController* world()
{
    return WorldController::getInstance();
}

// What victory and defeat have in common

void readFight(const ValueDict* params, MarchInfo& march, bool won)
{
    march.atkRemain = params->getInt("atkRemain");
    march.atkTotal = params->getInt("atkTotal");
    march.defRemain = params->getInt("defRemain");
    march.defTotal = params->getInt("defTotal");
    march.battleWon = won;
}

// Start and end move by the same delay, so the way home keeps its length: with fightDelay, 10000
// to 70000 becomes 12000 to 72000. Callers that want another end time must set it after this call.
void turnHome(const ValueDict* params, MarchInfo& march, double delay)
{
    march.updateSoldiers(params);
    march.readCourse(params);
    march.startTime += delay;
    march.endTime += delay;
    march.stateType = MarchState::returning;
}

// The flag is raised only when the push carries a health value, so a push without one does not
// mark the tile as changed.
void readMonsterHealth(const ValueDict* params, WorldCityInfo& tile)
{
    if (params->read("mchp", tile.fieldMonsterInfo.currentHp))
        tile.fieldMonsterInfo.isHpChanged = true;
}

// Hints are for the player's own marches. For others nothing is shown, so callers need not check;
// asRally only picks another pair of texts.
void tellOfArrival(const MarchInfo& march, const std::string& name, bool asRally = false, bool centred = true)
{
    if (march.isOwn())
        WorldController::showMarchHint(asRally ? "136009" : "136000", asRally ? "136010" : "136001", name,
                                       centred);
}

// The reward lists are optional and handed over in this order. Call this for own marches only, as
// both callers do, because it changes the player's own rewards and stamina.
void takeSpoils(const ValueDict* params, const MarchInfo& march)
{
    for (const char* key : {"reward", "rateReward", "killReward"})
        if (ValueArray* rewards = params->getArray(key))
            RewardController::getInstance()->retReward(rewards, true);
    params->read("stamina", world()->currentStamina);
    params->read("lastStaminaTime", world()->lastStaminaTime);
    if (march.targetType == WorldCityType::monsterCamp)
        post(WorldController::monsterUpdate, march.startPointIndex);
}

/** A rally's result names the rally; it is meant for the player's march in it. */
std::string findWinner(const std::string& uuid)
{
    // The march whose uuid equals its team is passed over. If the push names A and the player's
    // own rally march B has team A, B is returned; with no such march the named uuid is kept.
    for (const auto& [key, march] : world()->marchInfo)
        if (march.isRally() && march.team == uuid && march.uuid != march.team && march.isOwn())
            return march.uuid;
    return uuid;
}

/** What a march that has won, or met no resistance, does at each kind of target. */
class Victory
{
public:
    // Members are set up in the order of their declaration, so that order must stay: m_march needs
    // m_uuid, and m_tile needs both m_march and m_notOnShow. m_march refers straight into the
    // world's marches, so changes need no writing back. When the target's kingdom is not on show,
    // m_tile refers to a blank inside this object, and what is written to it is gone with the
    // Victory.
    explicit Victory(const ValueDict* params)
        : m_params(params), m_uuid(findWinner(params->getText("uuid"))), m_name(params->getText("o")),
          m_fought(params->has("fight")), m_march(world()->marchInfo[m_uuid]),
          m_tile(m_march.isInShownKingdom() ? world()->cityInfo[m_march.getTargetIndex()] : m_notOnShow)
    {
    }
    void apply();

private:
    void actAtTarget();
    void startClearingFog();
    void reachCity();
    void sackCity();
    void pitchCamp();
    void digForTreasure(const ValueDict* treasure);
    void takeSite();
    void beatMonster();
    void takeThroneBuilding();
    void takeTile();
    void stay(bool playsBattle);
    void occupy();
    void renewQueue();

    const ValueDict* m_params;
    std::string m_uuid;
    std::string m_name; // of the march's owner
    bool m_fought;
    MarchInfo& m_march;
    WorldCityInfo m_notOnShow; // for a tile of a kingdom that is not on show
    WorldCityInfo& m_tile;
};

// The target decides the march's state before the queue is renewed, because renewQueue reads that
// state.
void Victory::apply()
{
    readFight(m_params, m_march, true);
    LOG_INFO("info.targetType = %d", static_cast<int>(m_march.targetType));
    // For a zombie march on a city only the fight's numbers are kept: no new state, no hint, no
    // spoils.
    if (m_march.targetType == WorldCityType::city && m_march.marchType == MarchMethodType::zombie)
        return;
    actAtTarget();
    if (!m_march.isOwn())
        return;
    takeSpoils(m_params, m_march);
    renewQueue();
}

void Victory::actAtTarget()
{
    switch (m_march.targetType)
    {
    case WorldCityType::fogged:
        startClearingFog();
        break;
    case WorldCityType::city:
        reachCity();
        break;
    case WorldCityType::camp:
        pitchCamp();
        break;
    // A resource tile also changes owner, then shares the steps of the buildings below.
    case WorldCityType::resource:
        takeTile();
        [[fallthrough]];
    case WorldCityType::fortress:
    case WorldCityType::superMine:
    case WorldCityType::tower:
    case WorldCityType::warehouse:
    case WorldCityType::banner:
        occupy();
        tellOfArrival(m_march, m_name);
        stay(m_fought);
        break;
    // Even after a fight no battle is played here, because stay(false) shows the march as
    // occupying.
    case WorldCityType::monsterCamp:
        occupy();
        tellOfArrival(m_march, m_name);
        stay(false);
        break;
    case WorldCityType::monster:
    case WorldCityType::boss:
        beatMonster();
        break;
    case WorldCityType::throne:
    case WorldCityType::trebuchet:
        takeThroneBuilding();
        break;
    // The two sites are constants cast to the enum. A target that matches neither leaves the
    // march's state as it is.
    default:
        if (m_march.targetType == plainSite || m_march.targetType == contestedSite)
            takeSite();
    }
}

void Victory::startClearingFog()
{
    m_march.displayState = MarchDisplay::startClearingFog;
    m_march.stateType = MarchState::staying;
    // Both copies are reset first, so a push without an end time leaves them in their reset state.
    m_march.denseFog.resetData();
    m_tile.denseFog.resetData();
    if (double end = 0; m_params->read("misty_open_end_time", end))
    {
        m_march.denseFog.setEndTime(end);
        m_tile.denseFog.setEndTime(end);
    }
}

// Any march that neither reinforces nor joins a rally counts as an attack. Of the three, only
// reinforcements are entered in selfMarchByTile.
void Victory::reachCity()
{
    if (m_march.marchType == MarchMethodType::reinforce)
    {
        occupy();
        tellOfArrival(m_march, m_name, true);
        stay(false);
    }
    else if (m_march.marchType == MarchMethodType::joinRally)
    {
        // It waits in the leader's city; its times are now those of the rally.
        tellOfArrival(m_march, m_march.ownerName, true);
        stay(false);
        m_march.tct = m_params->getDouble("tct", -1);
        m_march.team = m_params->getText("team");
        m_march.startTime = m_params->getDouble("st");
        m_march.endTime = m_params->getDouble("et");
        // Start and end must be read before this line, since their difference stands in for a
        // missing "mt": 5000 and 65000 give 60000.
        m_march.marchTime = m_params->getDouble("mt", m_march.endTime - m_march.startTime);
        m_march.updateSoldiers(m_params);
    }
    else
        sackCity();
}

void Victory::sackCity()
{
    tellOfArrival(m_march, m_name, m_march.marchType == MarchMethodType::rally);
    m_march.displayState = MarchDisplay::startBattle;
    turnHome(m_params, m_march, fightDelay);
    // Replaces the end time that turnHome has just dealt with, so it must follow that call: at
    // 100000 the march ends at 108000.
    if (m_march.marchType == MarchMethodType::blackKnight)
        m_march.endTime = world()->getTime() + blackKnightDelay;
    if (m_tile.ownerName.empty())
        return; // the map has not been told of that city, and will hear then whether it burns
    world()->playerTileInfo[m_tile.ownerName].fireTime = m_params->getDouble("ft");
    WorldMapView* view = WorldMapView::instance();
    if (view && m_march.marchType != MarchMethodType::blackKnight)
    {
        // The old fire is taken off before the new one is put on, so that a city already burning
        // gets a fresh one.
        view->delBatchItem(BatchTagType::CityFire, m_tile.cityIndex);
        view->addBatchItem(BatchTagType::CityFire, m_tile.cityIndex);
    }
}

void Victory::pitchCamp()
{
    constexpr double longSince = 10000;
    occupy();
    tellOfArrival(m_march, m_name);
    stay(m_fought);
    // Without a fight the end is put 10000 into the past: at 50000 it becomes 40000, so the
    // journey is plainly over.
    if (!m_fought)
        m_march.endTime = world()->getTime() - longSince;
    // Overrides the staying state set by stay() above, so it must come after it. renewQueue then
    // skips the gathering and exploration data.
    if (m_params->has("holdtile"))
        m_march.stateType = MarchState::returning;
    takeTile();

    // Old zone data goes first, because a push without "massive" skips the parsing below.
    m_tile.holdZoneInfo.resetData();
    m_march.holdZone.resetData();
    const JsonRoot root = JsonItem::parse(m_params->getText("allianceTileInfo", "{}"));
    if (const JsonItem* zone = JsonItem::getItem(root, "massive"))
    {
        m_tile.holdZoneInfo.paserJson(zone);
        m_march.holdZone.paserJson(zone);
    }
    WorldMapView* view = WorldMapView::instance();
    if (m_march.marchType == MarchMethodType::holdZone && view && world()->isMarchViewReady)
        view->onRefreshHoldZone(m_tile.cityIndex);

    if (const ValueDict* treasure = m_params->getDict("treasureMap"))
        digForTreasure(treasure);
}

// Times and colour are taken for anyone's march, but the item is used up only for the player's
// own. The treasure is removed and announced only when the push names it.
void Victory::digForTreasure(const ValueDict* treasure)
{
    treasure->read("finishtime", m_march.treasureMapFinishTime);
    treasure->read("time", m_march.treasureMapTime);
    treasure->read("color", m_march.treasureColor);
    // The server has taken the item already.
    if (int item = 0; m_march.isOwn() && treasure->read("useitem", item))
        ToolController::getInstance()->useTool(item, 1, false, false, false);
    if (std::string map; treasure->read("treasureuuid", map))
    {
        world()->removeTreasureInfo(map);
        post(WorldController::treasureChange);
    }
}

void Victory::takeSite()
{
    // With a "t1" of 3 the march goes home without delay, and the early return leaves the tile's
    // owner unchanged. Otherwise the march stays and its owner's name goes on the tile.
    if (m_march.targetType == contestedSite && m_params->getInt("t1") == 3)
    {
        m_march.displayState = MarchDisplay::remove;
        turnHome(m_params, m_march, 0);
        return;
    }
    if (m_fought)
        m_march.displayState = MarchDisplay::startBattle;
    m_march.stateType = MarchState::staying;
    m_tile.ownerName = m_name;
}

void Victory::beatMonster()
{
    const bool isBoss = m_march.targetType == WorldCityType::boss;
    tellOfArrival(m_march, m_name, false, isBoss);
    m_march.displayState = MarchDisplay::startBattle;
    turnHome(m_params, m_march, fightDelay);
    // For an ordinary monster the end moves by 2000 + 10000 = 12000 in all, while the start moves
    // by 2000 only.
    if (!isBoss)
        m_march.endTime += monsterDelay;
    if (std::string monster; m_march.isOwn() && m_params->read("mId", monster))
    {
        // Keeps the highest level beaten so far: after 12, a win at level 9 changes nothing and
        // one at level 15 stores 15.
        const auto level = rowOf(monster)->getInt("level");
        world()->maxMonsterLevelKilled = std::max(world()->maxMonsterLevelKilled, level);
    }
    readMonsterHealth(m_params, m_tile);
}

void Victory::takeThroneBuilding()
{
    // Unlike the other buildings, these are not entered in selfMarchByTile and bring no arrival
    // hint.
    stay(m_fought);
    if (world()->isMarchViewReady)
        WorldController::reloadVisibleArea();
}

/** The ring round it asks whose the owner is, whose city the map may never have shown. */
void Victory::takeTile()
{
    m_tile.ownerName = m_name;
    world()->playerTileInfo[m_name].relation = m_march.ownerType;
}

void Victory::stay(bool playsBattle)
{
    m_march.displayState = playsBattle ? MarchDisplay::startBattle : MarchDisplay::occupy;
    m_march.stateType = MarchState::staying;
}

void Victory::occupy()
{
    if (m_march.isOwn())
        world()->selfMarchByTile[m_march.endPointIndex] = m_uuid;
}

// The old entry is erased and announced before a new one is added. Gathering and exploration data
// are read in between, so that they are in place when addMarchQueueInfo runs.
void Victory::renewQueue()
{
    QueueController* queues = QueueController::getInstance();
    GlobalData::shared()->queueMap.erase(queues->getMarchQueueQid(m_uuid));
    post(QueueController::queueRemove);
    if (m_march.stateType == MarchState::staying)
    {
        m_march.readGathering(m_params);
        m_march.readExploration(m_params);
    }
    queues->addMarchQueueInfo(m_uuid);
}

// Targets in neither group bring no hint. Only the first group can show the rally texts; a rally
// against a monster gets the ordinary ones.
void tellOfDefeat(const MarchInfo& march)
{
    using enum WorldCityType;
    const WorldCityType target = march.targetType;
    if (target == city || target == fortress || target == banner)
        tellOfArrival(march, march.ownerName, march.marchType == MarchMethodType::rally);
    else if (target == camp || target == resource || target == monsterCamp || target == monster ||
             target == boss)
        tellOfArrival(march, march.ownerName);
}

struct WorldMarchWinPush
{
    static void handleResponse(ValueDict* message)
    {
        LOG_INFO("%s", "WorldMarchWinPush::handleResponse");
        const ValueDict* params = PushBase::paramsOf(message);
        if (params && params->has("uuid"))
            Victory(params).apply();
    }
};

struct WorldMarchLosePush
{
    static void handleResponse(ValueDict* message)
    {
        const ValueDict* params = PushBase::paramsOf(message);
        if (!params || !params->has("uuid"))
            return;
        const std::string uuid = params->getText("uuid");
        const bool fought = params->has("fight");
        MarchInfo& march = world()->marchInfo[uuid];
        // A march that met no fight starts home without delay and is marked for redrawing below;
        // after a fight the journey shifts by fightDelay and the battle is played.
        turnHome(params, march, fought ? fightDelay : 0);
        readFight(params, march, false);
        march.treasureMapFinishTime = 0;
        march.treasureMapTime = 0;

        if (fought)
            march.displayState = MarchDisplay::startBattle;
        else
            march.needRedraw = true;
        if (fought && params->getDouble("et") == 0) // nobody is left to come home
        {
            // At 100000 the march ends at 100000 + 10000 + 2000 = 112000.
            march.endTime = world()->getTime() + monsterDelay + fightDelay;
            march.battleLost = true;
        }
        if (march.marchType == MarchMethodType::blackKnight)
            march.endTime = world()->getTime() + blackKnightDelay;
        // A tile the map does not know is passed over, and no health is recorded for it.
        if (march.targetType == WorldCityType::monster || march.targetType == WorldCityType::boss)
            if (WorldCityInfo* tile = world()->findTile(march.startPointIndex))
                readMonsterHealth(params, *tile);

        if (!march.isOwn())
            return;
        tellOfDefeat(march);
        takeSpoils(params, march);
        // Only an update is asked for here, whereas a win erases the queue entry and adds a new
        // one.
        QueueController::getInstance()->updateMarchQueueInfo(uuid);
    }
};

const PushRoutes routes = {
    {"push.world.march.win", WorldMarchWinPush::handleResponse},
    {"push.world.march.fail", WorldMarchLosePush::handleResponse},
    // In a siege the march is the monsters': it has lost when the defence wins.
    {"push.monster.siege.def.win", WorldMarchLosePush::handleResponse},
    {"push.monster.siege.def.fail", WorldMarchWinPush::handleResponse},
};
} // namespace
