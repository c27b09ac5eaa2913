/*
 * Turns the server's building data into the records of GlobalData's buildingMap and answers
 * look-ups on them. retDataFromServer takes a full list, while retSetData corrects only records
 * marked refreshPending, where the game had run ahead of the server. The record's key, made from
 * type and position, also names the work in QueueController, so records and queues have to change
 * together: holdQueue enters a work and releaseQueue ends it. Sums over all buildings, as in
 * updateAllOutPut, come after the records are done.
 */
#include "controller/FunBuildController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/BuildingCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "scene/cropscene/ImperialScene.h"

#include <algorithm>

// The records of the buildings: how they come from the server, and who finds them.

static OnlyOne<FunBuildController> instance;
static constexpr int demolition = 2; // the server's "opType"

// The records belong to GlobalData; there is no copy here. Mind that the index operator on this
// map creates a record for an unknown key, so look-ups use find or getFunbuildById_2.
static std::map<int, FunBuildInfo>& buildings()
{
    return GlobalData::shared()->buildingMap;
}

FunBuildController::FunBuildController()
{
    loadTables();
    initPosPath();
    initUnlockTileNumLimit();
    Scheduler::shared()->schedule(&FunBuildController::updateResPreSed, this, 1);
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &FunBuildController::onShowMarkLineNotice, AllianceManager::markLineChange);
}

FunBuildController::~FunBuildController() = default;

std::map<int, FunBuildInfo>& FunBuildController::records() const
{
    return buildings();
}

void FunBuildController::loadTables()
{
    loadSlots("position");
    for (ValueDict* zone : rowsOf("position_unlock"))
        m_bigTiles[zone->getInt("id")] = BigTileInfo(zone);
    for (const ValueDict* tip : rowsOf("talkTips"))
    {
        const int type = tip->getInt("type");
        // Tips of a type outside the array are passed over, so a new type in the table needs a
        // larger m_talkTips.
        if (type >= 0 && type < static_cast<int>(std::size(m_talkTips)))
            m_talkTips[type].push_back(tip->getText("id"));
    }
    // Only the last four digits of the id make the key: 1070003 gives 3. Ids that agree in these
    // share one entry.
    for (const ValueDict* zone : rowsOf("area_num"))
        GlobalData::shared()->tileNumLimits[zone->getInt("id") % 10000] = 1;
}

FunBuildController* FunBuildController::getInstance()
{
    return instance.get([] { return new FunBuildController; });
}

void FunBuildController::purgeData()
{
    instance.end();
}

// From the server

static bool isBeingBuilt(const FunBuildInfo& building)
{
    switch (building.state)
    {
    case FunBuildInfo::placed:
    case FunBuildInfo::appearing:
    case FunBuildInfo::withoutNode:
    case FunBuildInfo::constructing:
        return true;
    default:
        return false;
    }
}

void FunBuildController::retDataFromServer(ValueDict* data)
{
    ValueArray* list = data->getArray("building");
    if (!list)
    {
        // Without a list the records stay as they were; only the wait display is taken away.
        GameController::getInstance()->removeWaitInterface();
        return;
    }
    auto& troopsAway = WorldController::getInstance()->curMarchTroops;
    auto& troops = GlobalData::shared()->drillsArmy;
    // Both lists are filled by appending below, so without clearing each load would add the drill
    // grounds once more.
    troopsAway.clear();
    troops.clear();
    // The data tell what the player owns: a refusal has nothing left to give back.
    for (auto& [key, used] : m_requests)
        used.clear();
    m_resynchronising = false;
    std::vector<int> unlocked; // drill grounds whose reply was lost
    for (ValueDict* element : recordsOf(list))
    {
        const int type = element->getInt("itemId");
        const int key = getBuildKey(type, element->getInt("pos"));
        LOG_INFO("id = %d", type);
        FunBuildInfo& building = buildings()[key];
        // This and the lock have to be read before SetInfoFromServer overwrites the record. A
        // record just created by the index operator has no itemId yet and so doesn't count as
        // locked before.
        const double orderedEnd = building.updateTime;
        const bool wasLocked = building.itemId > 0 && !building.isUnlocked;
        // The table's values go in first, so that the server's, which follow, prevail.
        building.SetInfoFromXml(rowOf(type));
        building.isUnlocked = element->getInt("lockState") == 1 || type == wishingWell;
        building.SetInfoFromServer(element);
        // In the server's data "itemId" is the type, but in the record it is the map's key, which
        // the queues are asked by.
        building.itemId = key;
        if (type == drillGround)
        {
            building.troopsOut = !building.putId.empty();
            troops.push_back({building.uuid, element->getInt("army_num")});
            LOG_INFO("armyNums = %d", troops.back().troops);
            troopsAway.push_back({building.uuid, building.troopsOut ? 1 : 0});
            if (wasLocked && building.isUnlocked)
                unlocked.push_back(key);
        }
        if (building.pos >= 21 && building.pos <= 25)
        {
            building.schoolEffect = element->getInt("school_effect");
            building.schoolEffectEndTime = serverTimeIn(element, "school_effect_endtime");
        }
        if (awaitsReply(key)) // ordered after the server had written these data
        {
            // The end that the order had set is put back over the older one from the server, and
            // the queue is told. If the order set 5000 and the data say 0, the work still ends at
            // 5000. The queue's time and the state below are skipped.
            building.updateTime = orderedEnd;
            holdQueue(building);
            continue;
        }
        // The queue knows best how long the work takes.
        building.updateTime = QueueController::getInstance()->getFinishTimeByKey(std::to_string(key));
        building.state = building.getStateOfWork();
    }
    // Posted after the loop, so that listeners find all buildings up to date and not just those
    // before this one.
    for (const int key : unlocked)
        post(drillsUnlocked, key);
    updateAllOutPut();
    updateHavestPush(0);
    post("_msg_transition_finished");
}

void FunBuildController::getDataFromServer()
{
    (new FunBuildAllCommand)->sendAndRelease();
}

/** Whether a building that the server does not list can be one that was never built, or is demolished. */
static bool canBeGone(const FunBuildInfo& building)
{
    // Level 1 counts as well, since a construction that the game has already ended looks like
    // that. An idle building of level 5 that the server leaves out keeps its record.
    return isBeingBuilt(building) || building.level == 1 || building.opType == demolition;
}

/** The ended work brings it before the server tells `para2`. */
static int defenceOf(const FunBuildInfo& building)
{
    // Gives 0 for anything but a wall, so the difference in takeBackLevel changes nothing for
    // other buildings.
    const auto defence = building.paras.find(2);
    return building.type != FunBuildController::wall || defence == building.paras.end()
               ? 0
               : wholeOf(defence->second);
}

/** The city has shown an end that there was not: what the level had brought goes again. */
static void takeBackLevel(const FunBuildInfo& building, int level, int defence)
{
    // The level and defence passed in are those from before the refresh. Only a drop needs work:
    // with 8 shown and 7 from the server, the power entered for level 8 is taken off, and with a
    // defence of 500 before and 450 now, 50 goes from the city's.
    if (building.level >= level)
        return;
    if (const auto power = building.powers.find(level); power != building.powers.end())
        player().buildingPower -= power->second;
    GlobalData::shared()->cityDefenceValue -= defence - defenceOf(building);
    // With its picture goes the feast, which books its power at the latest now.
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
        city->onUpgradeNewBuild(building.itemId);
    post(ArmyController::collectSoldierAddPower);
}

void FunBuildController::retSetData(ValueDict* params)
{
    m_resynchronising = false;
    GlobalData* global = GlobalData::shared();
    params->read("gold", global->playerInfo.gold);
    if (ValueDict* resources = params->getDict("resource"))
        global->resourceInfo.setResourceData(resources);
    ValueArray* list = params->getArray("building");
    // Gold and resources have been taken by now, so a reply without buildings still counts for
    // them.
    if (!list)
    {
        GameController::getInstance()->removeWaitInterface();
        return;
    }
    for (ValueDict* element : recordsOf(list))
    {
        FunBuildInfo* building = getFunbuildById_2(keyOf(element));
        // A record that isn't marked keeps what the game has, even if the server lists it.
        if (!building || !building->refreshPending)
            continue;
        // Both are kept from before, because refreshRecord overwrites what they are read from.
        const int level = building->level;
        const int defence = defenceOf(*building);
        refreshRecord(*building, element);
        takeBackLevel(*building, level, defence);
    }
    // refreshRecord has cleared the mark of each building it handled, so those still marked are
    // the ones the server didn't list.
    for (auto& [key, building] : buildings())
    {
        if (building.itemId <= 0 || !building.refreshPending || !canBeGone(building))
            continue;
        releaseQueue(key);
        building.level = 0;
        building.state = FunBuildInfo::constructionUnknown;
    }
    updateAllOutPut();
}

/** The server says how a building stands whose work went another way than the game had thought. */
void FunBuildController::refreshRecord(FunBuildInfo& building, ValueDict* data)
{
    const int key = building.itemId;
    building.refreshPending = 0;
    building.SetInfoFromServer(data);
    // An end time other than 0 means that the server has a work running; the queue takes over that
    // time.
    if (building.updateTime != 0)
    {
        holdQueue(building);
        const int work = building.getStateOfWork();
        // A work that was to end at once runs on when the server has refused that.
        if (building.state != FunBuildInfo::idle && building.state != FunBuildInfo::getEndOf(work))
            return;
        building.state = work;
        // A demolition leads to no further level, so an empty record replaces any that was
        // prepared.
        if (building.state == FunBuildInfo::demolishing)
            m_nextLevels[key] = {};
        post(showTimeBar, key);
        return;
    }
    // From here on the server knows of no work, so the queue must not stay occupied.
    releaseQueue(key);
    if (isBeingBuilt(building) && building.level > 0)
    {
        // Built already: the tick ends the construction as any other.
        building.updateTime = worldTime();
        // try_emplace leaves an entry that is already prepared alone and otherwise enters the
        // record as the server has just described it.
        m_nextLevels.try_emplace(key, building);
    }
    else if (isBeingBuilt(building))
        building.state = FunBuildInfo::constructionUnknown;
    else if (building.state == FunBuildInfo::upgrading || building.state == FunBuildInfo::demolishing)
        building.state = FunBuildInfo::workUnknown;
    else if (building.state == FunBuildInfo::idle)
    {
        LOG_INFO("tempInfo.itemid = %d", key);
        building.state = FunBuildInfo::refreshed;
    }
}

void FunBuildController::releaseQueue(int buildKey)
{
    auto* queues = QueueController::getInstance();
    const int qid = queues->getQueueQidByKey(std::to_string(buildKey));
    // A building without a queue gives no positive qid, and then there is nothing to end.
    if (qid > 0)
        queues->startFinishQueue(qid, false);
}

void FunBuildController::holdQueue(const FunBuildInfo& building)
{
    auto* queues = QueueController::getInstance();
    int qid = queues->getQueueQidByKey(std::to_string(building.itemId));
    // A new queue is looked for only if none holds this building, so that one work doesn't occupy
    // two.
    if (qid < 1)
        qid = queues->canMakeItemByType(0, 0);
    queues->updateQueueInfo(qid, building.updateTime, building.itemId);
}

void FunBuildController::buildUpSetData(ValueDict* data, std::map<int, FunBuildInfo>* records)
{
    const int key = keyOf(data);
    // Works on the map that was passed in, which need not be the one of GlobalData. find keeps an
    // unknown building from being created there.
    const auto record = records->find(key);
    if (record == records->end())
        return;
    FunBuildInfo& building = record->second;
    building.itemId = key;
    if (data->getInt("level") > building.level) // the work has brought what the former level promised
        building.oldExp = building.exp;
    // Has to follow the comparison above, which needs the former level and its exp. From 4 to 5,
    // oldExp gets the exp of level 4; at an unchanged level it stays.
    building.setLevelFromServer(data);
}

// Look-ups. Among equals the lowest key counts.

int FunBuildController::getBuildNumByTypeLevel(int type, int level)
{
    // Counts buildings of at least this level: with 3, 5 and 7, asking for 5 gives 2.
    return static_cast<int>(
        std::ranges::count_if(buildings(), [=](const auto& entry)
                              { return entry.second.type == type && entry.second.level >= level; }));
}

int FunBuildController::getCanUpgradeBuildByType(int type, int level)
{
    // Starts below 0 so that a building of level 0 can be found too.
    int best = -1;
    int result = 0;
    for (const auto& [key, building] : buildings())
    {
        // Finds the highest level below the given one, where 0 means no limit. With levels 3, 5
        // and 7, asking for 7 gives the key of the 5, and asking for 0 that of the 7. An equal
        // level doesn't replace the one found, which leaves the lowest key. Without a match the
        // result is 0.
        if (building.type != type || building.level <= best || (level != 0 && building.level >= level))
            continue;
        best = building.level;
        result = key;
    }
    return result;
}

std::string FunBuildController::getBuildUuidByPos(int pos)
{
    const FunBuildInfo* building = getFunbuildById_2(getBuildIdByPos(pos));
    return building ? building->uuid : "";
}

int FunBuildController::getBuildStateByPos(int pos)
{
    const FunBuildInfo* building = getFunbuildById_2(getBuildIdByPos(pos));
    // A position without a building gives -1, so callers have to check for it before they compare
    // states.
    return building ? building->state : -1;
}

std::string FunBuildController::getBuildItemIdByPos(int pos)
{
    const FunBuildInfo* building = getFunbuildById_2(getBuildIdByPos(pos));
    // This is the record's key as text, not the bare type, and it is empty where no building
    // stands.
    return building ? std::to_string(building->itemId) : "";
}
