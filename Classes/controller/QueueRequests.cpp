/*
 * Sends the player's orders for a queue to the server and applies the answers to the records in
 * GlobalData. Openings, speed-ups, cancellations and rentals are sent by one method and answered
 * in another, which leaves the records alone when the answer has an errorCode. An answered
 * speed-up goes to endJob when the job is finished and to followJob when it only has a new time.
 * startFinishQueue is the shared step that empties a record: it clears the key, from which the
 * building, soldier or research is found, so whoever needs the job afterwards must copy it first.
 * The rest plans the device's notices, each under the qid of its queue.
 */
#include "controller/QueueController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Net/command/GiveBack.h"
#include "Net/command/QueueCommands.h"
#include "controller/ArmyController.h"
#include "controller/DragonBuildingController.h"
#include "controller/EquipmentController.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ScienceController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/ArmyInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"
#include "model/PushSettingInfo.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/equipment/EquipmentCreateView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/ToolCreateView.h"

#include <algorithm>

// What the player asks of a queue, what the server answers, and what the device is told.

static FunBuildController* city()
{
    return FunBuildController::getInstance();
}

/** The kind of soldier or trap that a queue makes, or null. */
static ArmyInfo* findArmy(const QueueInfo& queue)
{
    // The kind is read from the key, so ask before the key is cleared, or pass a copy as endJob
    // and collectOneSoldier do.
    if (!queue.trainsSoldiers() && queue.type != QueueInfo::traps)
        return nullptr;
    GlobalData* global = GlobalData::shared();
    auto& kinds = queue.type == QueueInfo::traps ? global->fortMap : global->armyMap;
    const auto kind = kinds.find(std::to_string(QueueController::getItemId(queue.key)));
    return kind == kinds.end() ? nullptr : &kind->second;
}

static void setResearchEnd(const QueueInfo& queue, double time)
{
    auto& researches = GlobalData::shared()->scienceInfo.itemMap;
    const auto research = researches.find(QueueController::getItemId(queue.key));
    // An id that is not in the map is passed over, so no empty research is added.
    if (research != researches.end())
        research->second.finishTime = time;
}

// Opening

void QueueController::startOpenQueue(const std::string& uuid)
{
    (new QueueOpenCommand(uuid))->sendAndRelease();
}

void QueueController::endOpenQueue(ValueDict* params)
{
    // endRentQueue also comes here, with the queue part of its own answer.
    if (!params->has("errorCode"))
        openQueue(params);
}

// Speeding up

bool QueueController::speedUpWithItem(int key, const std::string& itemId, int source)
{
    ToolInfo* tool = findTool(wholeOf(itemId));
    // Without an itemId the check is skipped and nothing is taken from the bag.
    if (!itemId.empty() && (!tool || tool->getCNT() < 1))
    {
        CCCommonUtils::flyText(localText("102198"));
        return false;
    }
    const int qid = getQueueQidByKey(std::to_string(key));
    // Still true, because the player does not lack the item: no job has this key, so nothing is
    // spent or sent.
    if (qid == 0)
        return true;
    // Taken before the answer comes, so that a second tap cannot count the same item again. When
    // the server refuses, the callback set in startCCDQueue gives it back.
    if (!itemId.empty())
        tool->setCNT(tool->getCNT() - 1);
    startCCDQueue(qid, itemId, false, 0, "", source);
    return true;
}

bool QueueController::isEndFree(const QueueInfo& job)
{
    // The limit itself is included: with freeSpeedUpTime at 300, a job with 300 seconds left is
    // free and one with 301 is not. Work in the valley does not depend on the buff.
    return job.worksOnBuilding() && secondsLeft(job) <= GlobalData::shared()->freeSpeedUpTime &&
           (job.type == QueueInfo::valleyBuilding || FreeBuffController::getInstance()->getShowFreeBuff());
}

int QueueController::getGoldToEnd(const QueueInfo& job)
{
    const int left = secondsLeft(job);
    return left <= 0 || isEndFree(job) ? 0 : CCCommonUtils::getGoldByTime(left);
}

bool QueueController::endForGold(const QueueInfo& job, int gold, int source)
{
    // The two kinds of building work are paid through their own controllers, which know the
    // building by the number in the job's key.
    if (job.type == QueueInfo::building)
        return city()->costCD(wholeOf(job.key), "", gold, 0);
    if (job.type == QueueInfo::valleyBuilding)
        return DragonBuildingController::getInstance()->costCD(wholeOf(job.key), "", gold);
    // The wait for an earlier answer is tested first, so the player's gold is not even looked at
    // while a payment has to be held back.
    if (QueueCCDCommand::delaysPayment(job.uuid) || !hasGold(gold))
        return false;
    startCCDQueue(job.qid, "", false, gold, "", source);
    return true;
}

void QueueController::startCCDQueue(int qid, const std::string& itemId, bool finishNow, int gold,
                                    const std::string& mark, int source, const std::string& guideStep,
                                    int itemCount)
{
    // An unknown qid sends nothing, and the guard after it holds back a second payment for the
    // same job.
    const QueueInfo* queue = getQueue(qid);
    if (!queue)
        return;
    // Until the answer the job has its old time, of which items may have covered a part, or gold all.
    if (gold > 0 && !finishNow && QueueCCDCommand::delaysPayment(queue->uuid))
        return;
    // The gold can only go down: if the player agreed to 100 and the time left now costs 60, then
    // 60 is sent. A job at its end or past it is priced as one second.
    if (gold > 0) // a view may still show the price before the last answer
        gold = std::min(gold, CCCommonUtils::getGoldByTime(std::max(secondsLeft(*queue), 1)));
    const ToolInfo* tool = findTool(wholeOf(itemId));
    // Read now, because finishNow clears the key further down.
    const int buildKey = queue->worksOnBuilding() ? wholeOf(queue->key) : 0;
    auto* command = new QueueCCDCommand(queue->uuid, tool ? tool->uuid : "", gold, buildKey);
    if (!mark.empty())
        command->putParam("mark", mark);
    if (!guideStep.empty())
        command->putParam("guideStep", guideStep);
    // An order without gold and without a count means one item, which is what speedUpWithItem has
    // taken. With gold and no count the parameter is left out.
    if (itemCount <= 0 && gold == 0)
        itemCount = 1;
    if (itemCount > 0)
        command->putParam("itemCount", itemCount);
    if (tool && !itemId.empty()) // the caller has taken them from the bag
    {
        // The same count goes into the callback, so a refusal returns what was sent. The caller
        // must have taken exactly that many.
        command->noteItems({{tool->itemId, itemCount}});
        command->setFailCallback(giveBackWhenRefused(tool->itemId, itemCount));
    }
    command->sendAndRelease();
    // Empties the record without waiting for the answer; false keeps a separate finish command
    // from going out beside this one.
    if (finishNow)
        startFinishQueue(qid, false);
    // The last value counts started steps of 50 gold, up to ten: 1 gold gives 1, 120 give 3, and
    // 500 or more give 10.
    if (gold > 0)
        FBUtilies::appEventSpeedUp(city()->getMainCityLv(), player().level, source,
                                   std::min((gold + 49) / 50, 10));
}

/** The server tells what is left, not what was spent. */
static void takeCost(const ValueDict* params)
{
    takeGold(params, "remainGold");
    int count = 0;
    ToolInfo* tool = findTool(params->getInt("itemId"));
    // An answer that names no known item, or brings no count, leaves the bag as it is.
    if (tool && params->read("count", count))
        tool->setCNT(asOfNow(tool->itemId, count));
}

void QueueController::endCCDQueue(ValueDict* params)
{
    if (params->has("errorCode"))
        return;
    // Booked before the queue is looked up, so that gold and items are right even if the queue is
    // unknown here.
    takeCost(params);
    QueueInfo* queue = getQueue(qidOf(params));
    if (!queue)
        return;
    // 0 stands for no time, as endJob and startFinishQueue set it; anything below becomes 0 too.
    queue->updateTime = std::max(worldTimeIn(params, "updateTime"), 0);
    queue->startTime = std::max(worldTimeIn(params, "startTime"), 0);
    // The record was emptied before the answer came, as finishNow does, so there is no job left to
    // end.
    if (queue->key.empty())
        UIComponent::getInstance()->updateHelper();
    else if (params->getBool("finished"))
        endJob(*queue, params);
    else
        followJob(*queue);
}

/** Tells the view of what was made, and whether it may show it at once. */
template <class View>
static void tellMaker(int buildingType)
{
    // The cast gives null when another view or none is open. For a building value of 7 the text is
    // then 7;0, and 7;1 only when the right view is open with its animation complete.
    auto* view = dynamic_cast<View*>(PopupViewController::getInstance()->getCurrentPopupView());
    post(QueueController::quickTroops,
         CCCommonUtils::format("%d;%d", city()->getMaxLvBuildByType(buildingType),
                               view && view->isAniComplete()));
}

/** When the research had ended by itself before, its new level is still to be asked for. */
static void takeResearch(const QueueInfo& queue, ValueDict* level)
{
    auto* academy = ScienceController::getInstance();
    // An answer that brings the level is applied directly. Otherwise it is asked for by the id in
    // the key, so the queue given here must be the copy from before the key was cleared.
    if (level->has("itemId"))
        academy->retFinishScience(level);
    else
        academy->startFinishScience(QueueController::getItemId(queue.key), queue.uuid);
}

/** A speed-up has brought the job to its end. */
void QueueController::endJob(QueueInfo& queue, ValueDict* params)
{
    // The key is cleared below, while the army, building and research still have to be found by
    // it.
    const QueueInfo before = queue;
    CCDevice::cancelNotice(queue.qid);
    queue.canHelp = true;
    queue.updateTime = queue.startTime = 0;
    if (queue.trainsSoldiers() || queue.type == QueueInfo::traps)
    {
        startFinishQueue(queue.qid, false);
        if (ArmyInfo* army = findArmy(before))
            army->finishTime = 0;
        post(queueRemove);
        return;
    }
    // What these have made still has to be fetched.
    const bool waitsForCollection = queue.type == QueueInfo::forging || queue.type == QueueInfo::materials ||
                                    queue.type == QueueInfo::dragonEgg ||
                                    queue.type == QueueInfo::dragonBirth;
    // autoHavestEquip and autoHavestMateTool do nothing on an empty key, so clearing it for these
    // would leave the finished work with no way to be collected.
    if (!waitsForCollection)
        queue.key.clear();
    if (FunBuildInfo* building = getBuilding(before))
        building->updateTime = 0;
    // The division drops the last three digits of the key: 12345 gives BU_12_cd.
    if (queue.type == QueueInfo::building)
        tellGuide("BU_" + std::to_string(wholeOf(before.key) / 1000) + "_cd");
    if (queue.type == QueueInfo::healing)
        ArmyController::getInstance()->setTreatEndTime(0);
    if (queue.type == QueueInfo::research)
        takeResearch(before, params->dict("itemObj"));
    post(queueRemove, queue.worksOnBuilding() ? BoxedInt::create(queue.qid) : nullptr);
    if (queue.type == QueueInfo::forging)
        tellMaker<EquipmentCreateView>(FunBuildController::forge);
    if (queue.type == QueueInfo::materials)
        tellMaker<ToolCreateView>(FunBuildController::workshop);
    tellFreeActions(before);
    if (queue.type != QueueInfo::building)
        post(freeBuilding);
}

void QueueController::followJob(QueueInfo& queue)
{
    if (ArmyInfo* army = findArmy(queue))
        army->setEndTime(queue.updateTime);
    if (FunBuildInfo* building = getBuilding(queue))
        building->updateTime = queue.updateTime;
    if (queue.type == QueueInfo::healing)
        ArmyController::getInstance()->setTreatEndTime(queue.updateTime);
    if (queue.type == QueueInfo::research)
        setResearchEnd(queue, queue.updateTime);
    planNotice(queue);
    post(queueTimeUpdate);
}

// Ending

static constexpr struct
{
    // The row with -1 serves each type that has none of its own. getSounds takes it by its place,
    // so it has to stay last.
    int type;
    const char* end;
    const char* collection;
} sounds[] = {
    {QueueInfo::infantry, "infantry_finish", "harvest_infantry"},
    {QueueInfo::cavalry, "cavalry_finish", "harvest_cavalryman"},
    {QueueInfo::archers, "archer_finish", "harvest_bowman"},
    {QueueInfo::chariots, "engines_finish", "harvest_chariot"},
    {-1, "", "harvest_soldier"},
};

static const auto& getSounds(int type)
{
    const auto* found = std::ranges::find(sounds, type, [](const auto& entry) { return entry.type; });
    // A failed search ends behind the array, and one step back is the last row; traps, for one,
    // get their sounds that way.
    return found == std::end(sounds) ? *std::prev(found) : *found;
}

void QueueController::startFinishQueue(int qid, bool send)
{
    QueueInfo* queue = getQueue(qid);
    if (!queue)
        return;
    // The command and tellFreeActions need the job as it was, after the record has been emptied.
    const QueueInfo before = *queue;
    if (const std::string sound = getSounds(queue->type).end; !sound.empty())
        SoundController::sharedSound()->playEffects(sound);
    CCDevice::cancelNotice(qid);
    queue->updateTime = queue->startTime = 0;
    queue->key.clear();
    queue->canHelp = true;
    // Posted once the record is empty, so a listener that looks the queue up finds it free.
    post(queueRemove, qid);
    if (before.worksOnBuilding())
        post(refreshBuildUpgrade);
    // The callers in this file pass false, because their own command or the server's answer
    // already covers the end.
    if (send)
        (new QueueFinishCommand(before.uuid))->sendAndRelease();
    tellFreeActions(before);
}

// Leaves the record alone: startFinishQueue emptied it before sending, and by now it may hold a
// new job.
void QueueController::endFinishQueue(ValueDict* params)
{
    if (params->has("errorCode"))
        return;
    const int type = params->getInt("type");
    const QueueInfo* queue = getQueue(qidOf(params));
    if (!queue)
        return;
    tellFreeActions(*queue);
    if (queue->key.empty()) // else the notice is the next job's
        CCDevice::cancelNotice(queue->qid);
    if (type == QueueInfo::materials)
        LOG_INFO("finish create mate tool");
    if (type == QueueInfo::dragonBirth)
        LOG_INFO("finish bron a dragon");
    if (type == QueueInfo::dragonEgg)
        LOG_INFO("finish create a dragon egg");
}

// Cancelling

void QueueController::startCancelQueue(int qid)
{
    // Only asks. The job goes on until endCancelQueue gets the answer, so a refusal needs nothing
    // to be put back.
    if (const QueueInfo* queue = getQueue(qid))
        (new QueueCancelCommand(queue->uuid))->sendAndRelease();
}

/** What was paid for the job comes back; a gain flies out of the building. */
static void takeRefund(ValueDict* params, int buildKey)
{
    static constexpr struct
    {
        const char* key;
        int type;
        // A pointer to the member, so that one loop can serve all four resources.
        int ResourceInfo::*amount;
    } resources[] = {
        {"food", 3, &ResourceInfo::food},
        {"wood", 0, &ResourceInfo::wood},
        {"stone", 1, &ResourceInfo::stone},
        {"iron", 2, &ResourceInfo::iron},
    };
    // Items come before the resources, since an answer without a resource part returns early
    // below.
    for (ValueDict* tool : params->records("goods"))
        ToolController::getInstance()->pushAddTool(tool);
    const ValueDict* refund = params->getDict("resource");
    if (!refund)
        return;
    ImperialScene* scene = SceneController::getInstance()->getImperialScene();
    for (const auto& [key, type, amount] : resources)
    {
        // A reference into the player's stock, so the old amount has to be kept beside it to find
        // the gain.
        int& owned = GlobalData::shared()->resourceInfo.*amount;
        const int before = owned;
        if (refund->has(key))
            owned = asOfNow(amount, refund->getInt(key));
        // With 500 before and 800 after, 300 fly out. An amount that did not grow, a job without a
        // building, or a missing city scene shows nothing.
        if (owned > before && buildKey > 0 && scene)
            scene->onFlyOutPut(buildKey, owned - before, type);
    }
}

/** Puts back what the job had changed besides its queue; gives the title of the notice. */
static std::string cancelJob(const QueueInfo& queue, const FunBuildInfo* building)
{
    if (building)
    {
        // Chosen before cancelBuildState, which may change the state that decides between the two
        // titles.
        const char* title = building->state == FunBuildInfo::constructing ? "135002" : "135000";
        const int key = wholeOf(queue.key);
        queue.type == QueueInfo::building ? city()->cancelBuildState(key)
                                          : DragonBuildingController::getInstance()->cancelBuildState(key);
        return title;
    }
    if (queue.type == QueueInfo::research)
    {
        setResearchEnd(queue, 0);
        post(ScienceController::cellState);
        return "135003";
    }
    if (queue.type == QueueInfo::healing)
    {
        ArmyController::getInstance()->cancelTreate();
        return "135004";
    }
    // Other kinds of job also get this far; findArmy gives null for them, and only the title is
    // returned.
    if (ArmyInfo* army = findArmy(queue))
        army->finishTime = 0;
    return queue.type == QueueInfo::traps ? "135002" : "135001";
}

/** The building where the queue's work is done, or 0. */
static int getWorkplace(const QueueInfo& queue)
{
    // Research and healing name their building here; the other types ask getBuildingKeyByQid,
    // where 0 means that there is none.
    if (queue.type == QueueInfo::research)
        return city()->getMaxLvBuildByType(FunBuildController::academy);
    if (queue.type == QueueInfo::healing)
        return city()->getMaxLvBuildByType(FunBuildController::hospital);
    const int type = QueueController::getBuildingKeyByQid(queue.type);
    return type == 0 ? 0 : city()->getMaxLvBuildByType(type);
}

void QueueController::endCancelQueue(ValueDict* params)
{
    if (params->has("errorCode"))
        return;
    const ValueDict* entry = params->dict("queue");
    const QueueInfo* queue = getQueue(qidOf(entry));
    const FunBuildInfo* building = queue ? getBuilding(*queue) : nullptr;
    int buildKey = 0;
    std::string title;
    if (queue)
    {
        // Key and title are taken while the record still holds the job.
        buildKey = building ? wholeOf(queue->key) : getWorkplace(*queue);
        title = cancelJob(*queue, building);
    }
    // Booked even when the queue is unknown; buildKey is then 0 and nothing flies.
    takeRefund(params, buildKey);
    // A job that does not work on a building borrows the picture of the place where it was done,
    // such as the hospital for healing.
    if (!building)
        building = city()->getFunbuildById_2(buildKey);
    if (building)
        CCCommonUtils::flyHint(building->pic + '_' + std::to_string(GlobalData::shared()->buildingPicStyle) +
                                   ".png",
                               localText(title), localText("102288"));
    post(ResourceInfo::resourcesUpdate);
    if (!queue)
        return;
    CCDevice::cancelNotice(queue->qid);
    // Last, because it clears the key that the steps above read. The server has already ended the
    // job, so no finish command is sent.
    startFinishQueue(queue->qid, false);
}

// Renting

void QueueController::rentQueue(int qid, int seconds, bool dedupe)
{
    const int unit = city()->m_rentTime;
    // The unit is a divisor below, so zero must not get past this point.
    if (unit <= 0)
    {
        LOG_WARN("no unit for renting a queue");
        return;
    }
    // Rounds up to whole units: with a unit of 3600, 4000 seconds make 2 units, so 7200 seconds
    // are rented and m_rentGold is needed twice.
    const int units = (seconds + unit - 1) / unit;
    if (!hasGold(units * city()->m_rentGold))
        return;
    const QueueInfo* queue = getQueue(qid);
    if (!queue)
        return;
    // An earlier sign goes first, so that no two stand there together. Without a build node there
    // is no sign, but the order is still sent.
    removeRentWait();
    if (Node* cell = UIComponent::getInstance()->m_buildNode)
    {
        rentWait = GameController::getInstance()->showWaitInterface(cell, 64);
        if (rentWait)
            rentWait->setPosition({50, -70});
    }
    auto* command = new QueueRentCommand(queue->uuid, units * unit);
    if (dedupe)
        command->once("qUUID");
    command->sendAndRelease();
}

void QueueController::endRentQueue(ValueDict* params)
{
    // Ahead of the error check, so that the sign also goes when the server refuses.
    removeRentWait();
    if (params->has("errorCode"))
        return;
    takeGold(params, "gold");
    if (ValueDict* queue = params->getDict("queue"))
        endOpenQueue(queue);
    post(refreshBuildUpgrade);
}

void QueueController::removeRentWait()
{
    // The member is cleared while this copy holds the sign, so a call that comes back here during
    // remove finds nothing left to do.
    const CCSafeObject<WaitInterface> wait = rentWait;
    rentWait = nullptr;
    if (wait && wait->getParent())
        wait->remove();
}

// Materials, and collecting what was made

void QueueController::refreshMateQueue(int buildKey)
{
    post(FunBuildController::removeState, buildKey);
    (new QueueRefreshCommand)->sendAndRelease();
}

void QueueController::endRefreshMateQueue(ValueDict* params)
{
    if (params->has("errorCode"))
        return;
    // Only an answer with a time becomes a record; the notice after it goes out either way.
    if (params->getLong("updateTime") > 0)
        addQueueInfo(params, 0);
    post(ToolController::makeToolEnd);
}

void QueueController::collectSolider(int qid, int buildKey)
{
    const QueueInfo* queue = getQueue(qid);
    if (!queue)
        return;
    SoundController::sharedSound()->playEffects(getSounds(queue->type).collection);
    // The key and uuid are used before startFinishQueue empties the record.
    const std::string kind = std::to_string(getItemId(queue->key));
    if (queue->trainsSoldiers())
        ArmyController::getInstance()->startFinishForce(kind, queue->uuid, buildKey);
    else if (queue->type == QueueInfo::traps)
        ArmyController::getInstance()->startFinishFort(kind, queue->uuid);
    else
        return;
    // Reached only for soldiers and traps; any other type has returned with its record untouched.
    startFinishQueue(qid, false);
}

void QueueController::collectOneSoldier(int qid, int buildKey, int last)
{
    const QueueInfo* queue = getQueue(qid);
    if (!queue)
        return;
    const QueueInfo before = *queue;
    ArmyController::getInstance()->startFinishOneSoldier(std::to_string(getItemId(before.key)), before.uuid,
                                                         buildKey, last);
    // Until the last soldier is fetched the job stays in its record, because the next call reads
    // the kind from its key again.
    if (last != 1)
        return;
    startFinishQueue(qid, false);
    if (ArmyInfo* army = findArmy(before))
        army->finishTime = 0;
}

void QueueController::autoHavestEquip(int qid, int /*forgeKey*/)
{
    const QueueInfo* queue = getQueue(qid);
    // Only sends the order. Unlike the materials below, the record is not emptied here.
    if (queue && !queue->key.empty())
        EquipmentController::getInstance()->startFinishCrtEquip(queue->uuid);
}

void QueueController::autoHavestMateTool(int qid, int buildKey)
{
    const QueueInfo* queue = getQueue(qid);
    // After the first collection the key is empty, so a second tap sends nothing.
    if (!queue || queue->key.empty())
        return;
    ToolController::getInstance()->getMakeTool(queue->uuid);
    startFinishQueue(qid, false);
    post(FunBuildController::removeState, buildKey);
}

// Notices of the device

/** "" for a kind of job that has none. */
static std::string getNoticeKind(int type)
{
    switch (type)
    {
    case QueueInfo::building:
        return "5";
    case QueueInfo::infantry:
    case QueueInfo::cavalry:
    case QueueInfo::archers:
    case QueueInfo::chariots:
        return "6";
    case QueueInfo::traps:
        return "7";
    case QueueInfo::research:
        return "8";
    default:
        return "";
    }
}

/** Empty for a job without a notice. */
static std::string getNoticeText(const QueueInfo& queue)
{
    // A building's state decides: an upgrade and a new building have texts of their own, and any
    // other state gives no notice.
    if (const FunBuildInfo* building = QueueController::getBuilding(queue))
    {
        const std::string name = localText(building->name);
        if (building->state == FunBuildInfo::upgrading)
            return localText("102115", {name});
        // The reply to the order may come before the city shows it.
        const int state = building->state;
        const bool isNew = state == FunBuildInfo::constructing || state == FunBuildInfo::withoutNode ||
                           state == FunBuildInfo::placed || state == FunBuildInfo::appearing;
        return isNew ? localText("102116", {name}) : "";
    }
    const bool isTrap = queue.type == QueueInfo::traps;
    if (!queue.trainsSoldiers() && !isTrap && queue.type != QueueInfo::research)
        return "";
    // The name is looked up by the id in the key; planNotice and ResetNoticeParam both turn away
    // an empty key before they come here.
    return localText(queue.type == QueueInfo::research ? "105660"
                     : isTrap                          ? "102116"
                                                       : "102117",
                     {CCCommonUtils::getNameById(std::to_string(QueueController::getItemId(queue.key)))});
}

void QueueController::pushQueueNotify(int qid, int seconds, const std::string& text)
{
    constexpr int queueNotices = 1;
    if (!CCCommonUtils::isPushNotify(queueNotices))
        return;
    const auto& settings = GlobalData::shared()->pushSettings;
    // If the player's settings have no entry of this type, the sound goes out as 1.
    const auto setting =
        std::ranges::find_if(settings, [](const PushSettingInfo* one) { return one->type == queueNotices; });
    const QueueInfo* queue = getQueue(qid);
    // The qid doubles as the id of the notice, which is how cancelNotice finds it later.
    CCDevice::pushNotice(qid, seconds, text,
                         setting == settings.end() ? "1" : std::to_string((*setting)->audio),
                         queue ? getNoticeKind(queue->type) : "");
}

void QueueController::planNotice(const QueueInfo& queue)
{
    // Cancelled before any test, so that a job with a new time, or with none left, does not keep
    // its old notice.
    CCDevice::cancelNotice(queue.qid);
    const int seconds = secondsLeft(queue);
    if (seconds < 1 || queue.key.empty())
        return;
    if (const std::string text = getNoticeText(queue); !text.empty())
        pushQueueNotify(queue.qid, seconds, text);
}

void QueueController::ResetNoticeParam(int on, int audio)
{
    // With the clock at 1000, a job that ends at 1060 gets no notice and one that ends at 1061
    // does.
    constexpr int shortest = 60;
    const int now = worldTime();
    for (const auto& [qid, queue] : GlobalData::shared()->queueMap)
    {
        // Done for each queue even when notices are being switched on, so that the new sound
        // setting replaces the old one.
        CCDevice::cancelNotice(qid);
        if (on != 1 || queue.key.empty() || queue.updateTime <= now + shortest)
            continue;
        const std::string text = getNoticeText(queue);
        // getNoticeKind has no case for valley buildings, so they are passed as ordinary ones.
        const std::string kind =
            getNoticeKind(queue.type == QueueInfo::valleyBuilding ? QueueInfo::building : queue.type);
        if (!text.empty())
            CCDevice::pushNotice(qid, static_cast<int>(queue.updateTime - now), text, std::to_string(audio),
                                 kind);
    }
}
