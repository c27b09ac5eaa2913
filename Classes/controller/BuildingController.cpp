/*
 * Looks up buildings in the map that a subclass supplies through records(), and keeps the books on
 * work in progress. Two more maps share its keys: m_requests holds work awaiting confirmation with
 * the items it used up, and m_nextLevels holds the level that the work leads to. Work that ends
 * without an entry in m_nextLevels has an unknown result, so the building goes idle and the server
 * is asked for all records again.
 */
#include "controller/BuildingController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Net/Refusal.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/EffectId.h"

#include <algorithm>

// The records of the buildings, and how work on them ends.

void BuildingController::onCreateOrUpError()
{
    m_resynchronising = true;
    getDataFromServer();
}

void BuildingController::afterSending()
{
    // The flag outlasts the request made in onCreateOrUpError, so one lost answer doesn't leave
    // the records out of step.
    if (m_resynchronising)
        getDataFromServer();
}

// Look-ups

int BuildingController::keyOf(const ValueDict* entry)
{
    // Type 415 on slot 3 gives 415003. Slots must stay below 1000, or the key would run into those
    // of the next type.
    return getBuildKey(entry->getInt("itemId"), entry->getInt("pos"));
}

FunBuildInfo* BuildingController::getFunbuildById_2(int key)
{
    const auto found = records().find(key);
    return found == records().end() ? nullptr : &found->second;
}

FunBuildInfo& BuildingController::getFunbuildById(int key)
{
    if (FunBuildInfo* building = getFunbuildById_2(key))
        return *building;
    LOG_WARN("error error: this build error : %d", key);
    // One spare record serves all unknown keys and is emptied at each miss. Whatever a caller
    // writes into it is lost at the next miss, so don't keep the reference.
    static FunBuildInfo none;
    none = {};
    return none;
}

int BuildingController::getMainCityLv()
{
    const FunBuildInfo* city = getFunbuildById_2(getBuildKey(FunBuildController::mainCity, 0));
    return city ? city->level : 1;
}

int BuildingController::getBuildNumByType(int type)
{
    return static_cast<int>(
        std::ranges::count_if(records(), [=](const auto& entry) { return entry.second.type == type; }));
}

template <class Fits>
static int findFirst(const std::map<int, FunBuildInfo>& records, const Fits& fits)
{
    // The map is ordered by key, so the first match is the one with the lowest key. 0 can stand
    // for none because no real building has that key.
    const auto found = std::ranges::find_if(records, [&](const auto& entry) { return fits(entry.second); });
    return found == records.end() ? 0 : found->first;
}

template <class Fits>
static int findHighest(const std::map<int, FunBuildInfo>& records, const Fits& fits)
{
    int best = 0;
    for (const auto& [key, building] : records)
        if (fits(building) && (best == 0 || building.level > records.at(best).level))
            best = key;
    return best;
}

bool BuildingController::isExistBuildByTypeLv(int type, int level)
{
    const auto fits = [=](const FunBuildInfo& building)
    {
        // A building that is still being constructed or is being demolished doesn't count,
        // whatever its level.
        return building.type == type && building.level >= level &&
               (building.state == FunBuildInfo::idle || building.state == FunBuildInfo::upgrading);
    };
    return findFirst(records(), fits) != 0;
}

std::string BuildingController::getBuildByPos(int slot)
{
    const auto found = m_positionBuildings.find(slot);
    return found == m_positionBuildings.end() ? "" : found->second;
}

int BuildingController::getBuildIdByPos(int slot)
{
    return findFirst(records(), [=](const FunBuildInfo& building) { return building.pos == slot; });
}

int BuildingController::getMaxLvBuildByType(int type)
{
    return findHighest(records(), [=](const FunBuildInfo& building) { return building.type == type; });
}

int BuildingController::getCanBoostBuild(int type)
{
    return findHighest(records(),
                       [=](const FunBuildInfo& building)
                       {
                           return building.type == type && building.state == FunBuildInfo::idle &&
                                  building.effectTime < worldTime();
                       });
}

int BuildingController::getUpRoCrtNum()
{
    return findFirst(records(),
                     [](const FunBuildInfo& building)
                     {
                         // Work whose time has run out is passed over, even if its state hasn't
                         // been changed yet.
                         const bool isAtWork = building.state == FunBuildInfo::constructing ||
                                               building.state == FunBuildInfo::upgrading ||
                                               building.state == FunBuildInfo::demolishing;
                         return building.itemId > 0 && isAtWork && building.updateTime > worldTime();
                     });
}

// Work

int BuildingController::getBuildTime(const FunBuildInfo& building)
{
    const double percent = CCCommonUtils::getEffectValueByNum(EffectId::buildSpeed);
    // A bonus of 25 percent turns 1000 seconds into 1000 / 1.25 = 800. The cast drops fractions of
    // a second.
    return static_cast<int>(building.time / (1 + percent / 100));
}

bool BuildingController::hasItems(const FunBuildInfo& building)
{
    // A building that costs no items passes, as all_of is true for an empty list.
    return std::ranges::all_of(pairsOf(building.item),
                               [](const auto& need) { return toolOf(need.first).getCNT() >= need.second; });
}

void BuildingController::payItems(const FunBuildInfo& building, int key)
{
    Items used;
    for (const auto& [id, count] : pairsOf(building.item))
    {
        // If 5 are needed and the bag holds 3, then 3 are taken. Only what useTool really took is
        // noted, so a refusal gives back no more than that.
        const int taken = std::min(count, toolOf(id).getCNT());
        if (taken > 0 && ToolController::getInstance()->useTool(id, taken, false))
            used.emplace_back(id, taken);
    }
    // Stored even when nothing was used, because awaitsReply looks only for the key.
    m_requests[key] = used;
}

void BuildingController::giveItemsBack(int key)
{
    // Must be a copy, since endRequest erases the entry before the loop runs.
    const Items used = m_requests[key];
    endRequest(key);
    for (const auto& [id, count] : used)
        ToolController::getInstance()->giveBack(id, count);
}

void BuildingController::endRequest(int key)
{
    m_requests.erase(key);
    if (FunBuildInfo* building = getFunbuildById_2(key))
        building->timedUpgradePending = false;
}

void BuildingController::cancelBuildState(int key)
{
    clearUpBuildingInfo(key);
    FunBuildInfo& building = getFunbuildById(key);
    // The two cancelled states keep apart a building that never stood and one that stood before
    // the work began.
    building.state = building.state == FunBuildInfo::constructing ? FunBuildInfo::constructionCancelled
                                                                  : FunBuildInfo::workCancelled;
    building.updateTime = 0;
}

void BuildingController::retCostCD(ValueDict* params)
{
    // After a refusal the queue stays as it is.
    if (!showsRefusal(params))
        QueueController::getInstance()->endCCDQueue(params);
}

void BuildingController::pushBuildQueue(ValueDict* data)
{
    // Creates the record if the key has none, otherwise updates the one that is there.
    m_nextLevels[keyOf(data)].SetInfoFromServer(data);
}

FunBuildInfo* BuildingController::initSetUpBuildingInfo(ValueDict* data)
{
    pushBuildQueue(data);
    FunBuildInfo& next = m_nextLevels[keyOf(data)];
    // The deadline belongs to the building under work, not to its next level. The returned pointer
    // is good until clearUpBuildingInfo erases the entry.
    next.updateTime = 0;
    return &next;
}

void BuildingController::clearUpBuildingInfo(int key)
{
    m_nextLevels.erase(key);
}

void BuildingController::finishUnknown(FunBuildInfo& building)
{
    building.refreshPending = 1;
    building.state = FunBuildInfo::idle;
    onCreateOrUpError();
}

bool BuildingController::completeDestroy(int key)
{
    // The entry is only looked for here and stays in the map; clearUpBuildingInfo removes it.
    if (m_nextLevels.contains(key))
        return true;
    if (FunBuildInfo* building = getFunbuildById_2(key))
        finishUnknown(*building);
    return false;
}

bool BuildingController::startFinish(int key)
{
    clearUpBuildingInfo(key);
    auto* queues = QueueController::getInstance();
    const int qid = queues->getQueueQidByKey(std::to_string(key));
    // The second argument is false only for a building that the tutorial built. Asking also erases
    // that mark, so the next finish on the same key is treated as an ordinary one. Without a queue
    // the mark stays.
    if (qid > 0)
        queues->startFinishQueue(qid, m_guideBuilt.erase(key) == 0);
    return true;
}
