/*
 * Runs a building's work from the order to the finished level, ahead of the server's answer.
 * startOpenFunBuild and startUpFunBuild pay the materials, set the working state, send the order
 * and occupy a queue through beginWork; the reply goes through takeWork, which takes over the
 * server's times or turns to refuseWork. m_nextLevels holds what confirmed work will bring, and
 * completeUpOrCreate moves it into the building. A speed-up takes effect here at once, with a copy
 * in m_spedUp from which resumeWork can restore the work. Output is computed from refreshTime and
 * the para values, with no running total stored.
 */
#include "controller/DragonBuildingController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/Refusal.h"
#include "Net/command/BuildingCommands.h"
#include "Net/command/DragonBuildingCommands.h"
#include "Net/command/QueueCommands.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/EffectId.h"
#include "model/GlobalData.h"
#include "model/NextLevel.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/offers/VipUtil.h"

#include <algorithm>

// What the player asks of a building of the valley, what the server answers, and what the building yields.

static QueueController* queues()
{
    return QueueController::getInstance();
}

static int builderOf(int key)
{
    return queues()->getQueueQidByKey(std::to_string(key));
}

// Returns false so that a caller can show the text and give up in one statement.
static bool fail(const std::string& textId)
{
    CCCommonUtils::flyText(localText(textId));
    return false;
}

// Beginning

/** 1 ends the work at once, 2 only pays for what is missing. */
static int getGoldMode(int gold, bool goldForMaterials)
{
    // Asked first, as gold may be above 0 in this case too: 50 gold gives 2 with the flag and 1
    // without it. Neither gold nor flag gives 0.
    if (goldForMaterials)
        return 2;
    return gold > 0 ? 1 : 0;
}

/** Takes all materials, or none and says what is missing. Gold makes up for them and a builder. */
bool DragonBuildingController::payWork(const FunBuildInfo& building, int key, int qid, int gold)
{
    if (qid == QueueController::noQueue && gold <= 0)
        return fail("102152");
    if (!hasGold(gold))
        return false;
    if (gold <= 0 && !hasItems(building))
        return fail("102198");
    // Last, so that a failed check leaves the materials untouched.
    payItems(building, key);
    return true;
}

void DragonBuildingController::beginWork(const FunBuildInfo& building, int qid, bool showsTime)
{
    // The building's updateTime must be set before this. qid can be noQueue when gold stands in
    // for a builder.
    queues()->updateQueueInfo(qid, building.updateTime, building.itemId);
    if (showsTime)
        post(FunBuildController::showTimeBar, building.itemId);
    afterSending();
}

bool DragonBuildingController::startOpenFunBuild(int type, int slot, int gold, bool goldForMaterials)
{
    if (type < 1)
        return false;
    FunBuildInfo building(rowOf(type));
    const int time = getBuildTime(building);
    const int qid = queues()->canMakeItemByType(QueueInfo::valleyBuilding, time);
    if (!payWork(building, getBuildKey(type, slot), qid, gold))
        return false;

    building.itemId = getBuildKey(type, slot);
    building.pos = slot;
    building.state = FunBuildInfo::withoutNode;
    building.updateTime = worldTime() + time;
    // Stored before the order goes out, so that takeWork and refuseWork find the building by its
    // key. beginWork below still reads the local copy.
    GlobalData::shared()->dragonBuildingMap[building.itemId] = building;
    auto* order = new FunBuildCreate(type, slot, "d.build.create", getGoldMode(gold, goldForMaterials));
    order->noteItems(m_requests[building.itemId]);
    order->sendAndRelease();
    // True for modes 0 and 2; work bought outright, mode 1, has no time to show.
    beginWork(building, qid, gold <= 0 || goldForMaterials);
    return true;
}

bool DragonBuildingController::startUpFunBuild(int key, int gold, bool goldForMaterials)
{
    FunBuildInfo* building = findBuilding(key);
    if (!building)
    {
        LOG_WARN("not exist %d", key);
        return false;
    }
    // The order names the building by its uuid, so without one the data are fetched again and
    // nothing is started.
    if (building->uuid.empty())
    {
        getDataFromServer();
        return false;
    }
    const int time = getBuildTime(*building);
    const int qid = queues()->canMakeItemByType(QueueInfo::valleyBuilding, time);
    if (!payWork(*building, key, qid, gold))
        return false;

    building->state = FunBuildInfo::upgrading;
    building->updateTime = worldTime() + time;
    // Set only for mode 1; a refusal or the reply to an outright purchase clears it.
    building->goldUpgradePending = gold > 0 && !goldForMaterials;
    auto* order =
        new FunBuildCommand(building->uuid, "d.build.upgrade", getGoldMode(gold, goldForMaterials), 0, key);
    order->noteItems(m_requests[key]);
    order->sendAndRelease();
    beginWork(*building, qid, !building->goldUpgradePending);
    return true;
}

bool DragonBuildingController::startDestroyBuild(int key)
{
    FunBuildInfo* building = findBuilding(key);
    if (!building || building->uuid.empty())
    {
        getDataFromServer();
        return false;
    }
    const int qid = queues()->canMakeItemByType(QueueInfo::valleyBuilding, building->destroyTime);
    // Gold can't replace the builder here, unlike in payWork.
    if (qid == QueueController::noQueue)
        return fail("102152");
    if (building->num <= 1)
        return false;

    building->state = FunBuildInfo::demolishing;
    building->updateTime = worldTime() + building->destroyTime;
    post(ResourceInfo::resourcesUpdate);
    (new FunBuildCommand(building->uuid, "build.destroy", 0, 0))->sendAndRelease();
    beginWork(*building, qid, true);
    return true;
}

// Replies

void DragonBuildingController::endOpenFunBuild(ValueDict* params, int goldMode, int requestKey)
{
    takeWork(params, goldMode, requestKey, true);
}

void DragonBuildingController::endUpFunBuild(ValueDict* params, int goldMode, int requestKey)
{
    takeWork(params, goldMode, requestKey, false);
}

void DragonBuildingController::takeWork(ValueDict* params, int goldMode, int requestKey, bool isCreate)
{
    if (showsRefusal(params))
        return refuseWork(requestKey, isCreate);
    endRequest(requestKey);
    m_spedUp.erase(requestKey); // the work before is over
    takeGold(params, "remainGold");
    if (goldMode == 1 && params->has("remainGold"))
    {
        // Bought outright: the reply is the building itself.
        pushBuildQueue(params);
        FunBuildInfo& building = getFunbuildById(keyOf(params));
        building.state = isCreate ? FunBuildInfo::constructed : FunBuildInfo::upgraded;
        building.updateTime = worldTime();
        building.goldUpgradePending = false;
        if (isCreate)
            building.uuid = params->getText("uuid");
        return;
    }
    const int key = wholeOf(queues()->addQueueInfo(params, 0));
    if (FunBuildInfo* building = findBuilding(key))
    {
        building->updateTime = worldTimeIn(params, "updateTime");
        // An empty uuid makes startUpFunBuild, startDestroyBuild and costCD turn the building
        // away, so it is taken from the m_nextLevels record as soon as the order is accepted.
        if (isCreate)
            building->uuid = m_nextLevels[key].uuid;
        else if (building->state == FunBuildInfo::idle) // by log-in data that are older than the order
            building->state = FunBuildInfo::upgrading;
    }
    post(FunBuildController::checkTime, key);
    // A key of 1003 gives BC_1_build or BC_1_up.
    tellGuide("BC_" + std::to_string(key / 1000) + (isCreate ? "_build" : "_up"));
}

/** Work that the server has confirmed before goes on. */
void DragonBuildingController::refuseWork(int key, bool isCreate)
{
    giveItemsBack(key);
    FunBuildInfo* building = findBuilding(key);
    if (!building)
        return;
    building->goldUpgradePending = false;
    // An entry here means confirmed work, so its state and its queue stay; only the items come
    // back and the gold mark goes.
    if (m_nextLevels.contains(key))
        return;
    finishUnknown(*building);
    // After finishUnknown, so that this state is the one that remains.
    if (isCreate)
        building->state = FunBuildInfo::constructionUnknown;
    queues()->startFinishQueue(builderOf(key), false);
}

void DragonBuildingController::endDestroyBuild(ValueDict* params, int key)
{
    if (showsRefusal(params))
        return;
    queues()->addQueueInfo(params, key);
    // An empty next level: the building may go when its time is over.
    m_nextLevels[key] = {};
    getFunbuildById(key).updateTime = worldTimeIn(params, "updateTime");
    post(FunBuildController::checkTime, key);
}

// Speeding up and cancelling

bool DragonBuildingController::costCD(int key, const std::string& itemId, int gold)
{
    if (awaitsReply(key))
        return false;
    FunBuildInfo* building = findBuilding(key);
    if (!building || building->uuid.empty())
    {
        getDataFromServer();
        return false;
    }
    const int qid = builderOf(key);
    const QueueInfo* job = QueueController::getQueue(qid);
    // With gold at 0 neither check applies, so work can also be ended without an item or gold.
    if (gold > 0 && ((job && QueueCCDCommand::delaysPayment(job->uuid)) || !hasGold(gold)))
        return false;
    ToolInfo* tool = itemId.empty() ? nullptr : &toolOf(wholeOf(itemId));
    if (tool && tool->getCNT() <= 0)
        return fail("102198");
    // With the end at 1000 and an item worth 300, the end becomes 700: at time 800 the work is
    // over, at 600 it goes on until 700. Without an item it ends at once.
    const double end = building->updateTime - (tool ? wholeOf(tool->paras[3]) : 0);
    const bool endsNow = !tool || end <= worldTime();
    const int endState = FunBuildInfo::getEndOf(building->state);
    // No item is used up for a work that can't be sped up.
    if ((endsNow && endState == FunBuildInfo::idle) || (tool && qid <= 0))
        return false;

    // Copied before anything changes. try_emplace keeps the first copy through several unanswered
    // speed-ups, so a refusal goes back to the state before them all.
    if (job)
        m_spedUp.try_emplace(key, *building, *job);
    if (tool)
        tool->setCNT(tool->getCNT() - 1);
    building->updateTime = end;
    if (endsNow)
        building->state = endState;
    constexpr int fromBuilding = 1;
    const std::string mark = std::to_string(building->itemId) + ':' + std::to_string(building->level);
    queues()->startCCDQueue(qid, itemId, endsNow, gold, mark, fromBuilding);
    afterSending();
    return true;
}

// Reads the VIP value only when forced or when no free time is set; once VIP has ended the time
// drops to 0.
void DragonBuildingController::checkFreeTime(bool force)
{
    constexpr int withoutVip = 0;
    GlobalData* global = GlobalData::shared();
    if (global->playerInfo.vipEndTime <= worldTime())
        global->freeSpeedUpTime = withoutVip;
    else if (force || global->freeSpeedUpTime == withoutVip)
    {
        // The value is in minutes: 5 gives 300 seconds. A result of 0 leaves the present time as
        // it is.
        if (const int seconds = VipUtil::getCurVipValueByKey("speedup") * 60; seconds > 0)
            global->freeSpeedUpTime = seconds;
    }
}

// When the time is over

static void reachNextLevel(FunBuildInfo& building, const FunBuildInfo& next)
{
    takeNextLevel(building, next);
    building.para1 = next.para1;
    building.para2 = next.para2;
    building.para3 = next.para3;
    building.para4 = next.para4;
    building.para5 = next.para5;
    // The later end wins, so neither a new level nor the way back in resumeWork shortens
    // effectTime.
    building.effectTime = std::max(building.effectTime, next.effectTime);
}

// Drops the copy that resumeWork would go back to. It stays, with the new end, only if time is
// left and no queue holds the building.
void DragonBuildingController::confirmSpeedUp(int key, double end)
{
    const auto spedUp = m_spedUp.find(key);
    if (spedUp == m_spedUp.end())
        return;
    // A later order may have ended the work here, and may still be refused.
    if (end > worldTime() && builderOf(key) <= 0)
        spedUp->second.second.updateTime = end;
    else
        m_spedUp.erase(spedUp);
}

void DragonBuildingController::resumeWork(int key)
{
    // extract takes the copy out even when nothing is resumed, so one copy is restored at most
    // once.
    const auto spedUp = m_spedUp.extract(key);
    FunBuildInfo* building = findBuilding(key);
    if (spedUp.empty() || !building)
        return;
    const auto& [before, job] = spedUp.mapped();
    QueueInfo* queue = QueueController::getQueue(job.qid);
    if (!queue || job.updateTime <= worldTime()) // over by now
        return;
    // The valley may have shown the end: what that had brought goes again.
    if (building->level > before.level)
    {
        // Before reachNextLevel overwrites the building: the level shown too early is kept here
        // for completeUpOrCreate to bring again.
        m_nextLevels[key] = *building;
        // Mirrors the sum in completeUpOrCreate and must run while the building still has the
        // reached level.
        if (const auto power = building->powers.find(building->level); power != building->powers.end())
            player().buildingPower -= power->second;
        post(ArmyController::collectSoldierAddPower);
    }
    reachNextLevel(*building, before);
    building->state = before.state;
    queue->takeJob(job);
    queues()->followJob(*queue);
    post(QueueController::queueAdd);
    if (DragonScene* valley = DragonScene::current())
        valley->onUpgradeNewBuild(key);
}

bool DragonBuildingController::completeUpOrCreate(int key, bool isCreate)
{
    const auto next = m_nextLevels.find(key);
    // Without a record the values of the new level are unknown, so finishUnknown closes the work
    // instead.
    if (next == m_nextLevels.end())
    {
        finishUnknown(getFunbuildById(key));
        return true;
    }
    FunBuildInfo& building = getFunbuildById(key);
    reachNextLevel(building, next->second);
    // A new building counts its output from now.
    if (isCreate)
        building.refreshTime = worldTime();
    if (const auto power = building.powers.find(building.level); power != building.powers.end())
    {
        player().buildingPower += power->second;
        post(ArmyController::collectSoldierAddPower);
    }
    updateDataAboutBuild(key);
    // An open panel may wait for this level; the queue of a work that was sped up has ended earlier.
    post(QueueController::refreshBuildUpgrade);
    return true;
}

// Output

int DragonBuildingController::getMaxOutPut(int key)
{
    const FunBuildInfo* building = findBuilding(key);
    if (!building)
        return 0;
    // A para2 of 1000 and an effect of 25 give 1250.
    const auto factor =
        static_cast<float>(CCCommonUtils::getEffectValueByNum(EffectId::storageGrowth) / 100.0 + 1.0);
    return static_cast<int>(static_cast<float>(building->para2) * factor);
}

int DragonBuildingController::getOutPut(int key)
{
    const FunBuildInfo* building = findBuilding(key);
    if (!building)
        return 0;
    // Nothing is made after effectTime, and the max below keeps a refreshTime later than that from
    // giving negative seconds.
    const double boostedUntil = std::min<double>(building->effectTime, worldTime());
    const int seconds = static_cast<int>(std::max(boostedUntil - building->refreshTime, 0.0));
    // para1 is the amount per hour: 3600 over 100 seconds at 150 percent makes 150. Full storage
    // caps it below.
    const double made = building->para1 / 3600.0 * seconds * m_boostPercent / 100.0;
    return static_cast<int>(std::min<double>(made, getMaxOutPut(key)));
}

float DragonBuildingController::getOutPutPerSecond(int key)
{
    return std::min(0.0f, static_cast<float>(getMaxOutPut(key)));
}

int DragonBuildingController::getOutPutPreH(int key)
{
    const FunBuildInfo* building = findBuilding(key);
    if (!building || building->type < 1 || building->type > 3)
        return 0;
    // Research raises the first two kinds of resource.
    const auto& effects = GlobalData::shared()->effectValues;
    // Type 1 reads effect 200 and type 2 effect 201; type 3 gets no bonus. With a bonus of 25, a
    // para1 of 1200 gives 1500. m_boostPercent has no part in this rate.
    const auto effect = building->type == 3 ? effects.end() : effects.find(199 + building->type);
    const float bonus = effect == effects.end() ? 0 : effect->second;
    return static_cast<int>(static_cast<float>(building->para1) * (bonus / 100 + 1));
}

bool DragonBuildingController::isFullOutPut(int key)
{
    // Also true with both at 0, as for a key without a building.
    return getOutPut(key) >= getMaxOutPut(key);
}

bool DragonBuildingController::canShowOutPut(int key)
{
    // At 10 percent of a storage of 500 the output shows from 50 on.
    return getOutPut(key) >=
           static_cast<int>(static_cast<double>(m_showOutPutPercent) * getMaxOutPut(key) / 100);
}

bool DragonBuildingController::canHavest(int key)
{
    const FunBuildInfo* building = findBuilding(key);
    if (!building)
        return false;
    const ResourceInfo& owned = GlobalData::shared()->resourceInfo;
    // The whole output has to fit: with 900 wood and a limit of 1000, an output of 100 passes and
    // 101 does not. Types other than 2 and 3 have no limit here.
    if (building->type == 2)
        return owned.wood + getOutPut(key) <= owned.storageLimits[2];
    return building->type != 3 || owned.iron + getOutPut(key) <= owned.storageLimits[3];
}

bool DragonBuildingController::startGetFunBuildProduct(int key, int product)
{
    FunBuildInfo* building = findBuilding(key);
    if (!building)
        return false;
    if (product == dragonFood || product == dragonGold)
        (new FunBuildCommand(building->uuid, product == dragonFood ? "dFood.collect" : "dGold.collect", 0, 0,
                             key))
            ->sendAndRelease();
    // Restarts the count at 0 without waiting for the reply.
    building->refreshTime = worldTime();
    afterSending();
    return true;
}

void DragonBuildingController::endGetFunBuildProduct(ValueDict* params)
{
    if (params && !showsRefusal(params))
        GlobalData::shared()->resourceInfo.setResourceData(params);
}

bool DragonBuildingController::startPlantFood(int key, int food)
{
    const FunBuildInfo* building = findBuilding(key);
    if (!building)
        return false;
    (new PlantDragonFood(building->uuid, food, "dragon.plant"))->sendAndRelease();
    return true;
}
