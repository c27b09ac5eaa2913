/*
 * Starts the work that the player orders: constructing, upgrading, demolishing, speeding up and
 * boosting. Constructing and upgrading check the building, the builder and the payment first, and
 * only then change the building, take the items and resources, send the command and mark the
 * queue. An order that returns false has therefore paid nothing. From the start of the work
 * updateTime holds its expected end, and m_requests keeps the items used under the building's key
 * for the time until the reply.
 */
#include "controller/FunBuildController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/BuildingCommands.h"
#include "Net/command/QueueCommands.h"
#include "controller/ArmyController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>
#include <cmath>

// What the player asks of a building. The city shows the work at once; the server may still refuse it.

static constexpr int noQueue = QueueController::noQueue;

// The result is false in every case, so that a check can tell the player and refuse in one
// expression, as in "return fail(...)" or "|| fail(...)".
static bool fail(const char* textId, const std::vector<std::string>& arguments = {})
{
    CCCommonUtils::flyText(localText(textId, arguments));
    return false;
}

/** 1 ends the work at once, 2 only pays for what is missing. */
static int getGoldMode(int gold, bool resourcesOnly)
{
    // Gold 0 gives 0 whatever the flag says; gold 50 gives 1, or 2 with resourcesOnly.
    if (gold <= 0)
        return 0;
    return resourcesOnly ? 2 : 1;
}

// Pairs what the player owns with what the building costs. canPay and payFor both walk this table,
// so a resource can't be checked without being paid or paid without being checked.
static constexpr struct
{
    int ResourceInfo::*owned;
    int FunBuildInfo::*cost;
} resources[] = {
    {&ResourceInfo::wood, &FunBuildInfo::wood},
    {&ResourceInfo::food, &FunBuildInfo::food},
    {&ResourceInfo::stone, &FunBuildInfo::stone},
    {&ResourceInfo::iron, &FunBuildInfo::iron},
};

/** Tells the player what is missing. Gold makes up for resources and items. */
static bool canPay(FunBuildInfo& building, int gold)
{
    const GlobalData* global = GlobalData::shared();
    const auto isShort = [&](const auto& resource)
    { return global->resourceInfo.*resource.owned < building.*resource.cost; };
    // Owning exactly the cost is enough: 500 wood pays for 500, 499 doesn't.
    if (gold <= 0 && std::ranges::any_of(resources, isShort))
        return fail("102197");
    // Stands outside the tests for gold on purpose of order: gold makes up for resources and
    // items, but not for a locked building.
    if (!building.isUnLock())
        return fail("102196");
    if (!hasGold(gold))
        return false;
    // With gold the bag isn't looked at. Without it a missing item is the last thing that can stop
    // the order.
    return gold > 0 || BuildingController::hasItems(building) || fail("102198");
}

/** The items have left the bag already. */
static void payFor(const FunBuildInfo& building, const std::vector<std::pair<int, int>>& items,
                   PaysAhead& order)
{
    // The order has to know what was paid before it is sent, so this comes ahead of
    // sendAndRelease.
    order.noteItems(items);
    for (const auto& [amount, cost] : resources)
        order.pay(amount, building.*cost);
    post(ResourceInfo::resourcesUpdate);
}

/** Without its uuid the server would not know the building; one that awaits the list may be another by then.
 */
bool FunBuildController::isSettled(FunBuildInfo& building)
{
    // A false answer need not be final: the list is requested here, and a later try may pass once
    // it has arrived.
    if (!building.uuid.empty() && !building.refreshPending)
        return true;
    building.refreshPending = 1;
    getDataFromServer();
    return false;
}

bool FunBuildController::startOpenFunBuild(int itemId, int pos, int gold, bool resourcesOnly, int rentSeconds,
                                           int rentGold)
{
    const int key = getBuildKey(itemId, pos);
    // A position is free when the building id found there is 0.
    if (itemId < 1 || getBuildIdByPos(pos) != 0)
        return false;
    FunBuildInfo building(rowOf(itemId));
    const int time = getBuildTime(building);
    auto* queues = QueueController::getInstance();
    const int qid = queues->canMakeItemByType(0, time);
    // A builder is needed only for work of a second or more that involves no gold. A time of 60
    // without gold leads to the rent offer, a time of 0 goes on.
    if (qid == noQueue && gold == 0 && time >= 1)
    {
        offerRent(building, time, rentSeconds, rentGold);
        return false;
    }
    if (!canPay(building, gold))
        return false;

    // The building must be in the map before the queue is marked, because its end time is read
    // back from there by key. The method works on its own copy; the costs paid below come from the
    // local one.
    beginConstruction(building, pos, time);
    auto* order = new FunBuildCreate(itemId, pos, "build.create", getGoldMode(gold, resourcesOnly));
    payFor(building, m_requests[key], *order);
    order->sendAndRelease();
    queues->updateQueueInfo(qid, getFunbuildById(key).updateTime, key);
    // Mode 1 ends the work at once, so there is no time to show.
    if (gold <= 0 || resourcesOnly)
        post(showTimeBar, key);
    afterSending();
    return true;
}

void FunBuildController::beginConstruction(FunBuildInfo building, int pos, int time)
{
    const int key = getBuildKey(building.type, pos);
    building.itemId = key;
    building.pos = pos;
    // The wishing well alone begins unlocked and in a state of its own; other buildings wait as
    // placed.
    building.state = building.type == wishingWell ? FunBuildInfo::withoutNode : FunBuildInfo::placed;
    building.isUnlocked = building.type == wishingWell;
    // This is the end of the work, not its start.
    building.updateTime = worldTime() + time;
    GlobalData::shared()->buildingMap[key] = building;
    m_constructions[pos] = building.type;
    m_newBuildType = building.type;
    payItems(building, key);
}

void FunBuildController::offerRent(const FunBuildInfo& building, int time, int seconds, int gold)
{
    constexpr int day = 86400;
    m_promptQueue = QueueController::getInstance()->getMinTimeQidByType(0);
    // Kept in a member because onYesRent runs only later, when the player agrees.
    m_rentSeconds = seconds;
    // Rounds up to whole days: 86400 seconds give 1, 86401 give 2.
    const int days = (seconds + day - 1) / day;
    YesNoDialog::showQueueConfirm(localText("102297", {std::to_string(days)}),
                                  VoidCallback::create(this, &FunBuildController::onYesRent),
                                  localText("102501"), localText("102503", {localText(building.name)}), 0,
                                  time, localText("102174"), gold);
}

void FunBuildController::onYesRent()
{
    constexpr int secondBuildQueue = 1102;
    QueueController::getInstance()->rentQueue(secondBuildQueue, m_rentSeconds, true);
}

/** A building that works on something can't be upgraded; the player hears on what. */
static bool isAtWork(const FunBuildInfo& building)
{
    // As fail returns false, its negation is true: with 5 in treatment the text appears and the
    // result is true. With 0 the expression stops before the text.
    if (building.type == FunBuildController::hospital)
        return ArmyController::getInstance()->getTotalTreat() > 0 && !fail("102158");
    static constexpr struct
    {
        int type;
        int queueType;
        // Chooses the text: training names the building and the job, other work only the job.
        bool isTraining;
    } works[] = {
        {FunBuildController::academy, 6, false},       {FunBuildController::forge, 11, false},
        {FunBuildController::workshop, 12, false},     {FunBuildController::barracks, 1, true},
        {FunBuildController::stable, 8, true},         {FunBuildController::archeryRange, 9, true},
        {FunBuildController::siegeWorkshop, 10, true},
    };
    const auto* work = std::ranges::find(works, building.type, [](const auto& entry) { return entry.type; });
    // A type outside the table, such as a farm, is never held up by work of its own.
    if (work == std::end(works))
        return false;
    const auto& queues = GlobalData::shared()->queueMap;
    const int qid = QueueController::getInstance()->getMinTimeQidByType(work->queueType);
    // Without a queue of this type nothing is being worked on, and no text appears.
    if (qid == noQueue)
        return false;
    const auto queue = queues.find(qid);
    const std::string key = queue == queues.end() ? "" : queue->second.key;
    const std::string job = CCCommonUtils::getNameById(std::to_string(QueueController::getItemId(key)));
    work->isTraining ? fail("102156", {localText(building.name), job}) : fail("102157", {job});
    return true;
}

static void tellMainCityLevel(const FunBuildInfo& building)
{
    if (building.type != FunBuildController::mainCity)
        return;
    // The level hasn't risen yet when startUpFunBuild calls this, so the mark is saved as the main
    // city sets out from level 5. The uid in the value ties it to one player.
    if (building.level == 5)
    {
        UserDefaults* saved = UserDefaults::shared();
        saved->setText("guide_maincity_lv_up", player().uid + "_5");
        saved->flush();
    }
}

bool FunBuildController::startUpFunBuild(int buildKey, int gold, bool resourcesOnly, int upStar)
{
    FunBuildInfo* building = getFunbuildById_2(buildKey);
    if (!building)
    {
        LOG_WARN("not exist %d", buildKey);
        return false;
    }
    // The order matters: an unsettled building asks for the list first, and isAtWork comes last
    // because it shows a text, which would be out of place for a building already under work.
    if (!isSettled(*building) || building->state != FunBuildInfo::idle || isAtWork(*building))
        return false;
    const int time = getBuildTime(*building);
    auto* queues = QueueController::getInstance();
    const int qid = queues->canMakeItemByType(0, time);
    // The same rule as for a construction, but the player only gets a text and no offer to rent a
    // builder.
    if (qid == noQueue && gold == 0 && time >= 1)
        return fail("102152");
    if (!canPay(*building, gold))
        return false;

    building->state = FunBuildInfo::upgrading;
    building->updateTime = worldTime() + time;
    payItems(*building, buildKey);
    auto* order = new FunBuildCommand(building->uuid, "build.upgrade", getGoldMode(gold, resourcesOnly),
                                      upStar, buildKey);
    payFor(*building, m_requests[buildKey], *order);
    order->sendAndRelease();
    queues->updateQueueInfo(qid, building->updateTime, building->itemId);
    tellMainCityLevel(*building);
    // The end of an upgrade that takes its time is only known with the reply.
    building->timedUpgradePending = gold <= 0 || resourcesOnly;
    // Exactly one of the two flags is set. Gold 50 for everything sets this one and shows no time
    // bar; gold 50 for resources only sets the other.
    building->goldUpgradePending = !building->timedUpgradePending;
    if (building->timedUpgradePending)
        post(showTimeBar, buildKey);
    afterSending();
    return true;
}

bool FunBuildController::startDestroyBuild(int buildKey)
{
    FunBuildInfo* building = getFunbuildById_2(buildKey);
    if (!building || !isSettled(*building) || building->state != FunBuildInfo::idle)
        return false;
    auto* queues = QueueController::getInstance();
    const int qid = queues->canMakeItemByType(0, building->destroyTime);
    // Neither gold nor a short time makes up for a missing builder here.
    if (qid == noQueue)
        return fail("102152");
    // Ends without a text for the player.
    if (building->num <= 1)
        return false;
    building->state = FunBuildInfo::demolishing;
    building->updateTime = worldTime() + building->destroyTime;
    post(ResourceInfo::resourcesUpdate);
    // A demolition uses no items. The empty list replaces any earlier one, so a refusal has
    // nothing to give back.
    m_requests[buildKey] = {};
    (new FunBuildCommand(building->uuid, "build.destroy", 0, 0, buildKey))->sendAndRelease();
    queues->updateQueueInfo(qid, building->updateTime, building->itemId);
    post(showTimeBar, buildKey);
    afterSending();
    return true;
}

// Speeding up and cancelling

bool FunBuildController::costCD(int buildKey, const std::string& itemId, int gold, int count)
{
    FunBuildInfo* building = getFunbuildById_2(buildKey);
    // An order that is still unanswered must be settled before its work can be sped up.
    if (!building || awaitsReply(buildKey) || !isSettled(*building))
        return false;
    const int qid = QueueController::getInstance()->getQueueQidByKey(std::to_string(buildKey));
    const QueueInfo* job = QueueController::getQueue(qid);
    // Without a queue entry only the amount of gold is tested. With one, gold is also turned down
    // while a payment for the same job is delayed.
    if (gold > 0 && ((job && QueueCCDCommand::delaysPayment(job->uuid)) || !hasGold(gold)))
        return false;
    ToolInfo* tool = nullptr;
    double end = building->updateTime;
    if (!itemId.empty())
    {
        count = std::max(count, 1);
        tool = findTool(wholeOf(itemId));
        if (!tool || tool->getCNT() < count)
            return fail("102198");
        // The fourth parameter is the seconds that one item saves: two items of 300 move an end at
        // 1000 to 400. The work is over if the clock has reached 400.
        end -= static_cast<double>(count) * wholeOf(tool->paras[3]);
    }
    // Without an item the work ends at once, whatever time was left.
    const bool endsNow = !tool || end <= worldTime();
    const int endState = FunBuildInfo::getEndOf(building->state);
    // Nothing is used up for a work that can't be sped up.
    if ((endsNow && endState == FunBuildInfo::idle) || qid < 1)
        return false;
    // Taken only after the last check, and before the reply.
    if (tool)
        tool->setCNT(tool->getCNT() - count);
    building->updateTime = end;
    // An item that merely shortens the work leaves the state alone and moves only the end.
    if (endsNow)
        building->state = endState;
    constexpr int fromBuilding = 1;
    QueueController::getInstance()->startCCDQueue(
        qid, itemId, endsNow, gold, std::to_string(building->itemId) + ':' + std::to_string(building->level),
        fromBuilding, "", count);
    afterSending();
    return true;
}

void FunBuildController::startBoost(FunBuildInfo& building, const std::string& itemUuid)
{
    constexpr int boostSeconds = 86399; // until the server tells the real end
    // Set before showEffect is posted, so that listeners find the boost already running.
    building.effectTime = worldTime() + boostSeconds;
    (new BuildingAddOutPutCommand(building.uuid, building.itemId, itemUuid))->sendAndRelease();
    post(showEffect, building.itemId);
}
