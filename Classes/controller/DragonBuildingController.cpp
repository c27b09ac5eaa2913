/*
 * Loads the records of the valley's buildings, works out their limits and leads each one through
 * its states. Replies write into the map shared through GlobalData; a tick each second goes over
 * the same map, changes states and posts notices with the building key. Where the server
 * contradicts the game, the reply only sets a passing state such as workUnknown or
 * constructionUnknown, and the tick then settles it by a return to idle or by removing the record.
 */
#include "controller/DragonBuildingController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Ext/OnlyOne.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"

#include <algorithm>

// The records of the valley: how they come from the server, who finds them, and what the tick does.

using Valley = DragonBuildingController;

static OnlyOne<Valley> instance;

static std::map<int, FunBuildInfo>& buildings()
{
    return GlobalData::shared()->dragonBuildingMap;
}

static bool isLair(int type)
{
    // Whole thousands only: 455000 is a lair, while 455001 and the food field's 452000 are not.
    return type >= Valley::firstLair && type <= Valley::lastLair && type % 1000 == 0;
}

DragonBuildingController::DragonBuildingController()
{
    loadSlots("dragon_postition");
    Scheduler::shared()->schedule(&DragonBuildingController::updatePreSed, this, 1);
}

std::map<int, FunBuildInfo>& DragonBuildingController::records() const
{
    return buildings();
}

FunBuildInfo* DragonBuildingController::findBuilding(int key)
{
    // Searched with find, as the index operator would add an empty record for an unknown key. The
    // pointer holds until that record is erased; new entries don't move it.
    const auto found = buildings().find(key);
    return found == buildings().end() ? nullptr : &found->second;
}

DragonBuildingController* DragonBuildingController::getInstance()
{
    return instance.get([] { return new DragonBuildingController; });
}

void DragonBuildingController::purgeData()
{
    instance.end();
}

// From the server

void DragonBuildingController::retDataFromServer(ValueDict* data)
{
    const ValueArray* list = data->getArray("dragonBuilding");
    // Without a list the stored records stay as they are and only the waiting display goes.
    if (!list)
    {
        GameController::getInstance()->removeWaitInterface();
        return;
    }
    // The data tell how all stands: a refusal has nothing left to give back or to undo.
    for (auto& [key, used] : m_requests)
        used.clear();
    m_spedUp.clear();
    for (ValueDict* entry : recordsOf(list))
    {
        const int key = keyOf(entry);
        // Creates the record when the key is new. Records that the list doesn't name are left in
        // place.
        FunBuildInfo& building = buildings()[key];
        building.SetInfoFromXml(rowOf(entry->getInt("itemId")));
        building.SetInfoFromServer(entry);
        // Set after both loads, so that the key has the last word. advance follows the time of
        // work only for records with an itemId above 0.
        building.itemId = key;
        // The queue knows best how long the work takes.
        building.updateTime = QueueController::getInstance()->getFinishTimeByKey(std::to_string(key));
        building.state = building.getStateOfWork();
    }
    updateAllOutPut();
    post("_msg_transition_finished");
}

/** The server says how a building stands whose work went another way than the game had thought. */
static void refreshRecord(FunBuildInfo& building, ValueDict* entry)
{
    // Cleared first, so that the second loop in retSetData passes over each building that the
    // server has answered for.
    building.refreshPending = 0;
    building.SetInfoFromServer(entry);
    int& state = building.state;
    // A time other than 0 means that work is running. If the game has a building as upgrading and
    // the time is 0, it becomes workUnknown, and the next tick returns it to idle with the
    // upgradeVoid notice.
    if (building.updateTime != 0)
    {
        if (state == FunBuildInfo::idle)
            state = building.level == 0 ? FunBuildInfo::constructing : FunBuildInfo::upgrading;
    }
    else if (state == FunBuildInfo::constructing || state == FunBuildInfo::withoutNode)
        state = FunBuildInfo::constructionUnknown;
    else if (state == FunBuildInfo::upgrading)
        state = FunBuildInfo::workUnknown;
    else if (state == FunBuildInfo::idle)
        state = FunBuildInfo::refreshed;
}

void DragonBuildingController::retSetData(ValueDict* data)
{
    // Stands before the check for a list, so that a reply without one ends the wait too.
    m_resynchronising = false;
    GlobalData* global = GlobalData::shared();
    data->read("gold", global->playerInfo.gold);
    global->resourceInfo.setResourceData(data->dict("resource"));
    const ValueArray* list = data->getArray("building");
    if (!list)
    {
        GameController::getInstance()->removeWaitInterface();
        return;
    }
    for (ValueDict* entry : recordsOf(list))
        if (FunBuildInfo* building = findBuilding(keyOf(entry)); building && building->refreshPending)
            refreshRecord(*building, entry);
    // What is new and still in doubt was never built.
    for (auto& [key, building] : buildings())
    {
        const bool isNew = building.state == FunBuildInfo::withoutNode ||
                           building.state == FunBuildInfo::constructing || building.level == 1;
        if (building.itemId <= 0 || !building.refreshPending || !isNew)
            continue;
        building.level = 0;
        // mustLeave answers true for this state, so the tick removes the record and frees its
        // slot.
        building.state = FunBuildInfo::constructionUnknown;
    }
    updateAllOutPut();
}

void DragonBuildingController::refreshResTime(ValueDict* data)
{
    for (const ValueDict* entry : data->records("refreshBuildings"))
        if (FunBuildInfo* building = findBuilding(keyOf(entry)))
            building->refreshTime = worldTimeIn(entry, "refreshTime");
}

static bool isAtWork(const FunBuildInfo& building)
{
    return building.state == FunBuildInfo::constructing || building.state == FunBuildInfo::upgrading ||
           building.state == FunBuildInfo::demolishing;
}

// Limits

int DragonBuildingController::getLimitNum(int type)
{
    if (type != foodField && !isLair(type))
        return 0;
    // The hatchery's level sets them: "fields|lairs".
    const auto& values = getFunbuildById(getBuildKey(hatchery, 0)).paras;
    // From "6|3" a food field gets 6 and a lair 3. A missing text or one with fewer than two
    // numbers gives 0, which means no limit.
    const std::vector<int> limits = numbersOf(values.contains(1) ? values.at(1) : "", "|");
    return limits.size() < 2 ? 0 : limits[type == foodField ? 0 : 1];
}

int DragonBuildingController::getCurTotalNum(int type)
{
    if (!isLair(type))
        return type == foodField ? getBuildNumByType(foodField) : 0;
    // All lair types draw on one limit, so they are counted together, whichever of them was asked
    // for.
    return static_cast<int>(
        std::ranges::count_if(buildings(), [](const auto& entry) { return isLair(entry.second.type); }));
}

bool DragonBuildingController::bReachLimit(int type)
{
    const int limit = getLimitNum(type);
    // Without the test for 0, a type that has no limit would count as full from the start.
    return limit > 0 && getCurTotalNum(type) >= limit;
}

void DragonBuildingController::updateLimitNum()
{
    for (auto& [key, building] : buildings())
        if (building.type == foodField || isLair(building.type))
            building.num = getLimitNum(building.type);
}

std::string DragonBuildingController::orderBuild(const std::string& typeList)
{
    std::string ready;
    std::string full;
    std::string locked;
    for (const int type : numbersOf(typeList))
    {
        // The limit is tested first, so a type that is both full and locked goes with the full
        // ones.
        std::string& group = bReachLimit(type) ? full : FunBuildInfo(rowOf(type)).isUnLock() ? ready : locked;
        group += ';' + std::to_string(type);
    }
    const std::string all = ready + full + locked;
    // Each type brings its own leading separator, so ";451000;452000" loses its first character.
    // An empty text is returned as it is, since substr(1) would throw on it.
    return all.empty() ? all : all.substr(1);
}

// The tick

void DragonBuildingController::updatePreSed(float /*seconds*/)
{
    for (auto& [key, building] : buildings())
    {
        advance(key, building);
        if (!mustLeave(key, building))
            continue;
        // The scene takes the record away when it is shown; else it would hold up all others for ever.
        const int gone = key;
        // Posted while the record still exists, so listeners can look it up. The key was copied
        // because the loop's own refers into the record; erasing by it does nothing if a listener
        // has already removed the entry.
        post(leavesSlot, gone);
        buildings().erase(gone);
        // The erased entry was the loop's current one, so going on is not possible. The buildings
        // after it wait for the next tick.
        return;
    }
}

void DragonBuildingController::advance(int key, FunBuildInfo& building)
{
    // A reference into the record: the checks below follow one another and see each change, so one
    // tick can take a building from constructing through constructed to the end of its work.
    int& state = building.state;
    bool byTime = false;
    if (building.itemId > 0 && (isAtWork(building) || state == FunBuildInfo::withoutNode))
    {
        // The moment itself counts as over: with an end at 1000, world time 999 still posts
        // workGoesOn and 1000 ends the work.
        byTime = building.updateTime <= worldTime();
        if (!byTime)
            post(workGoesOn, key);
        else if (state != FunBuildInfo::withoutNode)
            state = FunBuildInfo::getEndOf(state);
        else
        {
            post(builtAtOnce, key);
            state = FunBuildInfo::constructed;
        }
    }
    if (state == FunBuildInfo::idle)
        post(standsIdle, key);
    // Whoever is still without a node here has time left, or no itemId above 0, and enters
    // construction now.
    if (state == FunBuildInfo::withoutNode)
    {
        state = FunBuildInfo::constructing;
        post(constructionBegun, key);
    }
    if (state == FunBuildInfo::constructed || state == FunBuildInfo::upgraded)
        endWork(key, state == FunBuildInfo::constructed, byTime);

    const bool worksMeanwhile =
        building.type == hatchery || building.type == eggWorkshop || isLair(building.type);
    // A food field can show its state only when idle; the hatchery, the egg workshop and the lairs
    // can during an upgrade too.
    if ((state == FunBuildInfo::idle && (worksMeanwhile || building.type == foodField)) ||
        (state == FunBuildInfo::upgrading && worksMeanwhile))
        post(canShowState, key);

    static constexpr std::pair<int, const char*> returns[] = {{FunBuildInfo::workUnknown, upgradeVoid},
                                                              {FunBuildInfo::refreshed, wasRefreshed},
                                                              {FunBuildInfo::workCancelled, wasCancelled}};
    for (const auto& [from, notice] : returns)
    {
        if (state != from)
            continue;
        // Changed before the notice, so that listeners find the building idle. standsIdle was
        // checked above and follows with the next tick.
        state = FunBuildInfo::idle;
        post(notice, key);
    }
}

/** Only an end by time is news to the server. */
void DragonBuildingController::endWork(int key, bool isCreate, bool byTime)
{
    completeUpOrCreate(key, isCreate);
    post(isCreate ? constructionEnded : upgradeEnded, key);
    if (byTime)
    {
        startFinish(key);
        return;
    }
    // The end was set elsewhere and not found by the clock, so the queue is closed and the
    // building's work cleared here instead of through startFinish.
    auto* queues = QueueController::getInstance();
    queues->startFinishQueue(queues->getQueueQidByKey(std::to_string(key)), false);
    clearUpBuildingInfo(key);
}

bool DragonBuildingController::mustLeave(int key, const FunBuildInfo& building)
{
    // A construction that is in doubt or cancelled leaves at once; only a finished demolition has
    // work left to do below.
    if (building.state != FunBuildInfo::demolished)
        return building.state == FunBuildInfo::constructionUnknown ||
               building.state == FunBuildInfo::constructionCancelled;
    // This question also acts: it completes the demolition, and the record goes only if
    // startFinish answers true. If completeDestroy fails, the work is cleared and the building
    // stays.
    if (completeDestroy(key))
        return startFinish(key);
    clearUpBuildingInfo(key);
    return false;
}
