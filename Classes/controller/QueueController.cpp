/*
 * Keeps the records of the player's work queues, which live in GlobalData's queueMap by queue id.
 * Server data enters through initQueueData at log-in and through addQueueInfo and openQueue during
 * play; the look-ups then answer which queue is free, busy or done. A queue's key names its work
 * and is empty when there is none, and updateTime is when that work ends. Once a second the tick
 * hands jobs whose time has come to finishJob, which asks for the result by the queue's type.
 * Changes are told by notices, and listeners may change the map in turn.
 */
#include "controller/QueueController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "controller/ArmyController.h"
#include "controller/DragonBuildingController.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/PortActController.h"
#include "controller/SceneController.h"
#include "controller/ScienceController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Scheduler.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/NextLevel.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

// The records of the queues: how they come from the server, who finds them, and what the tick does.

using enum FunBuildController::Type;

static OnlyOne<QueueController> instance;
/** A queue with this key is left alone by the tick and by the look-ups by type. */
static constexpr const char* reservedKey = "999";

static std::map<int, QueueInfo>& queues()
{
    // The map belongs to GlobalData, so the records outlast purgeData.
    return GlobalData::shared()->queueMap;
}

QueueController::QueueController()
{
    Scheduler::shared()->schedule(&QueueController::onEnterFrame, this, 1, Scheduler::forever, 0, false,
                                  Scheduler::weak);
}

QueueController::~QueueController() = default;

QueueController* QueueController::getInstance()
{
    return instance.get([] { return new QueueController; });
}

void QueueController::purgeData()
{
    instance.end();
}

// Log-in data

void QueueController::initQueueData(ValueDict* data)
{
    const ValueArray* list = data->getArray("queue");
    if (!list)
        return;
    for (ValueDict* entry : recordsOf(list))
    {
        if (entry->getInt("type") == QueueInfo::unused)
            continue;
        const QueueInfo queue(entry);
        // Replaces a record with the same id; queues that the list does not name are kept.
        queues()[queue.qid] = queue;
        if (queue.key.empty()) // its last job may have ended while the player was away
            CCDevice::cancelNotice(queue.qid);
    }
    LOG_INFO("queue end");
}

void QueueController::initLoginFinishQueues(ValueDict* data)
{
    const ValueArray* list = data->getArray("finishedQueue");
    if (!list)
        return;
    // A list replaces all earlier jobs, whereas data without one leaves them in place.
    loginFinishedQueues.clear();
    for (const ValueDict* entry : recordsOf(list))
        loginFinishedQueues[entry->getText("qUuid")] = entry->getText("itemId");
    LOG_INFO("login finish queue end");
}

std::string QueueController::getLoginFinishQueueUuId(int type)
{
    for (const auto& [uuid, itemId] : loginFinishedQueues)
    {
        const int qid = getQueueQidByUuid(uuid);
        // The look-up gives 0 for an unknown uuid, so the test for a positive id also guards at(),
        // which would throw for a missing key.
        if (qid > 0 && queues().at(qid).type == type)
            return uuid;
    }
    return {};
}

int QueueController::getLoginFinishItem(const std::string& uuid) const
{
    const auto job = loginFinishedQueues.find(uuid);
    return job == loginFinishedQueues.end() ? 0 : wholeOf(job->second);
}

// Records

QueueInfo* QueueController::getQueue(int qid)
{
    const auto queue = queues().find(qid);
    // A std::map keeps its elements in place, so the pointer survives changes to other queues. It
    // ends with the removal of this one.
    return queue == queues().end() ? nullptr : &queue->second;
}

FunBuildInfo* QueueController::getBuilding(const QueueInfo& queue)
{
    if (!queue.worksOnBuilding())
        return nullptr;
    GlobalData* global = GlobalData::shared();
    // The key is that of the building as text. Building queues look in the city, the other kinds
    // that work on buildings in the dragon valley.
    auto& buildings = queue.type == QueueInfo::building ? global->buildingMap : global->dragonBuildingMap;
    const auto building = buildings.find(wholeOf(queue.key));
    return building == buildings.end() ? nullptr : &building->second;
}

/** The HUD's helper counts what can be done for nothing. A building queue tells by what it works on. */
static void tellFreeAction(const QueueInfo& queue)
{
    using Queues = QueueController;
    static constexpr struct
    {
        // -1 marks an action that no queue type stands for.
        int type;
        int buildingType; // that a building queue works on
        const char* notice;
    } actions[] = {
        {QueueInfo::infantry, -1, Queues::freeTraining},
        {QueueInfo::cavalry, -1, Queues::freeTraining},
        {QueueInfo::archers, -1, Queues::freeTraining},
        {QueueInfo::chariots, -1, Queues::freeTraining},
        {QueueInfo::traps, trapWorkshop, Queues::freeTraps},
        {QueueInfo::healing, hospital, Queues::freeHealing},
        {QueueInfo::research, academy, Queues::freeResearch},
        {-1, watchTower, Queues::freeMonster},
    };
    // A building queue that works on the hospital thus posts freeHealing, just as a healing queue
    // does, and its own type is not compared.
    for (const auto& action : actions)
        if (queue.worksOnBuilding() ? action.buildingType == queue.itemId : action.type == queue.type)
            post(action.notice);
}

void QueueController::tellFreeActions(const QueueInfo& queue)
{
    tellFreeAction(queue);
    if (queue.type == QueueInfo::building)
        post(freeBuilding);
}

/** The job of a reply; nothing when the queue works on none. */
static void readJob(QueueInfo& queue, ValueDict* job)
{
    queue.itemId = job->getInt("itemId");
    // Emptied before reading, so that nothing of the former job is left on a queue that is used
    // again.
    queue.para = 0;
    queue.allId.clear();
    queue.key = queue.itemId == 0 ? "" : QueueController::getKey(queue.itemId, queue.type);
    if (queue.type == QueueInfo::forging)
        job->read("cost", EquipmentController::getInstance()->m_curCreateCost);
    if (queue.type == QueueInfo::materials)
    {
        queue.para = job->getInt("para");
        queue.allId = job->getText("allId");
        LOG_INFO("add create mate queue data!");
    }
    if (queue.type == QueueInfo::dragonEgg)
        LOG_INFO("add create dragon egg queue data!");
    if (queue.type == QueueInfo::dragonBirth)
        LOG_INFO("add create dragon bron queue data!");
}

static void readBuildingJob(QueueInfo& queue, ValueDict* job)
{
    const int type = job->getInt("itemId");
    // Cleared first: a job without an item leaves the queue free.
    queue.key.clear();
    if (type == 0)
        return;
    queue.itemId = type;
    // The controller of the buildings takes in the job too, so that building and queue agree.
    if (queue.type == QueueInfo::building)
        FunBuildController::getInstance()->pushBuildQueue(job);
    else
        DragonBuildingController::getInstance()->pushBuildQueue(job);
    queue.key = std::to_string(FunBuildController::getBuildKey(type, job->getInt("pos")));
}

// Returns the key of the building that is worked on, or buildKey when one is given; for other work
// the text is empty.
std::string QueueController::addQueueInfo(ValueDict* entry, int buildKey)
{
    const int type = entry->getInt("type");
    const int qid = qidOf(entry);
    QueueInfo* queue = getQueue(qid);
    // An unknown queue, or one without a uuid, is made anew from the entry. An entry of type
    // unused adds no queue, but it still updates one that is known.
    if ((!queue || queue->uuid.empty()) && type != QueueInfo::unused)
        queue = &(queues()[qid] = QueueInfo(entry));
    if (!queue)
        return {};
    // Without a positive endTime in the entry the queue keeps the one it has.
    if (entry->getLong("endTime") > 0)
        queue->endTime = worldTimeIn(entry, "endTime");
    // Negative times become 0, which stands for no running work in the comparisons elsewhere.
    queue->updateTime = std::max(worldTimeIn(entry, "updateTime"), 0);
    queue->startTime = std::max(worldTimeIn(entry, "startTime"), 0);
    if (entry->has("isHelped"))
        queue->canHelp = entry->getInt("isHelped") == 0;
    std::string result;
    // An entry without itemObj changes the times but not the job.
    if (ValueDict* job = entry->getDict("itemObj"))
    {
        if (queue->worksOnBuilding())
        {
            readBuildingJob(*queue, job);
            result = queue->key;
        }
        else
        {
            readJob(*queue, job);
            post(queueAdd);
        }
        // Comes after the times and the job have been read, since it is given the whole record.
        planNotice(*queue);
        tellFreeAction(*queue);
    }
    // Wins over the key read from the job.
    if (buildKey != 0)
        queue->key = result = std::to_string(buildKey);
    post(freeBuilding);
    return result;
}

void QueueController::updateQueueInfo(int qid, double finishTime, int buildKey)
{
    QueueInfo* queue = getQueue(qid);
    if (!queue)
        return;
    queue->key = std::to_string(buildKey);
    queue->updateTime = finishTime;
    // The key without its last three digits is the building's type: 400003 gives 400.
    if (queue->type == QueueInfo::building)
        queue->itemId = buildKey / 1000;
    post(queueAdd);
}

void QueueController::openQueue(ValueDict* entry)
{
    const int qid = qidOf(entry);
    if (QueueInfo* queue = getQueue(qid))
    {
        // A copy, because addQueueInfo writes over the record that is compared afterwards.
        const QueueInfo before = *queue;
        // Handing over the old key puts it back after the entry has been read.
        addQueueInfo(entry, wholeOf(before.key));
        // The work may have begun after the server had written its answer.
        if (before.updateTime > worldTime() && queue->updateTime == 0)
            queue->takeJob(before);
    }
    else
        queues()[qid] = QueueInfo(entry);
    removeRentWait();
    post(queueRemove);
}

void QueueController::removeQueue(int qid)
{
    // Taken out before the notices, so that listeners no longer find the queue, while its data can
    // still be read for tellFreeActions.
    const auto queue = queues().extract(qid);
    if (queue.empty())
        return;
    post(queueRemove);
    tellFreeActions(queue.mapped());
}

void QueueController::removeQueueByType(int type)
{
    for (auto& [qid, queue] : queues())
        if (queue.type == type)
            queue.updateTime = 0;
}

// Look-ups. "First" is the lowest id.

int QueueController::getQID(int type)
{
    // A sort of 2 and type 6 give 2 * 1000 + 7 * 100 = 2700, the base to which qidOf adds the
    // server's own number: 1 becomes 2701.
    return static_cast<int>(CCCommonUtils::getQueueSortByType(type) * 1000 + (type + 1LL) * 100);
}

int QueueController::qidOf(const ValueDict* entry)
{
    // Numbers that are out of all bounds wrap around.
    return static_cast<int>(static_cast<long long>(entry->getInt("qid")) + getQID(entry->getInt("type")));
}

std::string QueueController::getKey(int itemId, int type)
{
    // Item 107 of type 6 gives "10706", and getItemId gets 107 back by dropping two digits. This
    // needs types below 100.
    return std::to_string(itemId * 100LL + type);
}

int QueueController::getItemId(const std::string& key)
{
    return wholeOf(key) / 100;
}

int QueueController::getBuildingKeyByQid(int type)
{
    // Takes a queue type and returns a building type; kinds of work without a building of their
    // own give 0.
    switch (type)
    {
    case QueueInfo::infantry:
        return barracks;
    case QueueInfo::traps:
        return trapWorkshop;
    case QueueInfo::cavalry:
        return stable;
    case QueueInfo::archers:
        return archeryRange;
    case QueueInfo::chariots:
        return siegeWorkshop;
    default:
        return 0;
    }
}

template <class Fits>
static int findQueue(int none, const Fits& fits)
{
    // The map is sorted by id, so the first fit is the lowest. Callers choose what stands for no
    // match: noQueue in some look-ups, 0 in others.
    for (const auto& [qid, queue] : queues())
        if (fits(queue))
            return qid;
    return none;
}

static bool isOfType(const QueueInfo& queue, int type)
{
    return queue.type == type && queue.key != reservedKey;
}

int QueueController::getQueueNumByType(int type)
{
    int count = 0;
    for (const auto& [qid, queue] : queues())
        count += isOfType(queue, type) && !queue.key.empty() && queue.updateTime > worldTime();
    return count;
}

int QueueController::canMakeItemByType(int type, int seconds)
{
    return findQueue(noQueue,
                     [=, time = worldTime()](const QueueInfo& queue)
                     {
                         // Free means without a job or with one whose time is over. A queue with
                         // an endTime must also last long enough: at 400 with an end at 1000, work
                         // of 600 seconds fits and 601 does not. An endTime of 0 sets no limit.
                         return isOfType(queue, type) && (queue.key.empty() || queue.updateTime <= time) &&
                                (queue.endTime == 0 || queue.endTime - time >= seconds);
                     });
}

int QueueController::getMinTimeQidByType(int type, const std::string& key)
{
    const int time = worldTime();
    const QueueInfo* earliest = nullptr;
    int result = noQueue;
    for (const auto& [qid, queue] : queues())
    {
        // Skips queues that have neither a key nor time left to run; a job that has ended but
        // still has its key takes part.
        if (!isOfType(queue, type) || (queue.key.empty() && queue.updateTime <= time))
            continue;
        if (!key.empty() && queue.key == key)
            return qid;
        // With a key given no other queue will do, so the result is noQueue if none has it.
        // Without one the earliest end wins, and the lower id if two are equal.
        if (!key.empty() || (earliest && earliest->updateTime <= queue.updateTime))
            continue;
        earliest = &queue;
        result = qid;
    }
    return result;
}

int QueueController::getCanRecQidByType(int type)
{
    // The eighth of a second lets in work that is just ending: at 100, an end at 100.1 counts and
    // one at 100.2 does not.
    return findQueue(noQueue,
                     [type, soon = worldTime() + 0.125](const QueueInfo& queue)
                     {
                         // For these types a queue counts even when its key is empty; others must
                         // still hold their job.
                         const bool isCollected = queue.trainsSoldiers() || queue.type == QueueInfo::traps;
                         return isOfType(queue, type) && (isCollected || !queue.key.empty()) &&
                                (queue.updateTime <= 0 || queue.updateTime <= soon);
                     });
}

int QueueController::getQidByType(int type)
{
    return findQueue(noQueue,
                     [type](const QueueInfo& queue) { return isOfType(queue, type) && !queue.key.empty(); });
}

int QueueController::getQueueQidByKey(const std::string& key)
{
    return findQueue(0, [&](const QueueInfo& queue) { return queue.key == key; });
}

int QueueController::getQueueQidByUuid(const std::string& uuid)
{
    return findQueue(0, [&](const QueueInfo& queue) { return queue.uuid == uuid; });
}

double QueueController::getFinishTimeByKey(const std::string& key)
{
    const QueueInfo* queue = getQueue(getQueueQidByKey(key));
    // Ends below 1 count as no time at all, so callers get 0 both for an unknown key and for a
    // queue at rest.
    return queue && queue->updateTime >= 1 ? queue->updateTime : 0;
}

void QueueController::updateFreeState(int id, bool shown)
{
    freeHintShown[id] = shown;
}

bool QueueController::getFreeState(int id)
{
    return freeHintShown[id];
}

// The tick

void QueueController::onEnterFrame(float)
{
    // Counted in ticks, which the constructor sets one second apart.
    if (allianceTipCooldown > 0)
        --allianceTipCooldown;
    // Who hears that a job has ended may add and remove queues.
    std::vector<int> qids;
    // Only the ids are gathered, because the loop below must not walk through a map that changes
    // under it.
    for (const auto& [qid, queue] : queues())
        if (!queue.key.empty() && queue.key != reservedKey)
            qids.push_back(qid);
    const int time = worldTime();
    for (const int qid : qids)
    {
        // Looked up afresh each time: an earlier job in this same tick may have removed this queue
        // or emptied its key.
        QueueInfo* queue = getQueue(qid);
        if (!queue || queue->key.empty())
            continue;
        if (time >= queue->updateTime)
        {
            // Set before finishJob, since the record may be gone after it.
            queue->canHelp = true;
            finishJob(*queue);
        }
        else if (queue->updateTime - time <= 2) // the player sees it himself
            CCDevice::cancelNotice(qid);
    }
    constexpr int cargoNotice = 89757;
    if (secondsUntil(PortActController::getInstance()->m_cargoTime) == 2)
        CCDevice::cancelNotice(cargoNotice);
}

void QueueController::finishJob(QueueInfo& queue)
{
    const int qid = queue.qid;
    // Copied, because the calls below may change or remove the record that the reference points
    // to.
    const std::string uuid = queue.uuid;
    switch (queue.type)
    {
    case QueueInfo::research:
        // The item is read from the key here, before startFinishQueue gets to work on the queue.
        ScienceController::getInstance()->startFinishScience(getItemId(queue.key), uuid);
        startFinishQueue(qid, false);
        break;
    case QueueInfo::healing:
        ArmyController::getInstance()->startFinishHospital(uuid);
        startFinishQueue(qid, false);
        break;
    case QueueInfo::infantry:
    case QueueInfo::cavalry:
    case QueueInfo::archers:
    case QueueInfo::chariots:
    case QueueInfo::traps:
        startFinishQueue(qid, false);
        break;
    case QueueInfo::forging:
        // While the forge is not shown the job keeps its key, so a later tick comes here again and
        // collects it then.
        if (EquipmentController::isForgeShown())
            autoHavestEquip(qid, FunBuildController::getInstance()->getMaxLvBuildByType(forge));
        break;
    case QueueInfo::building:
        // In the city the building itself shows how it is done.
        if (SceneController::getInstance()->currentSceneId == SceneController::sceneWorld)
            announceBuilding(queue);
        break;
    case QueueInfo::materials:
    case QueueInfo::valleyBuilding:
    case QueueInfo::dragonEgg:
    case QueueInfo::dragonBirth:
        // Nothing is done for these here: the record stays with its key and comes up again at the
        // next tick.
        break;
    default:
        // Without a key the queue is free and the tick passes it over from now on.
        queue.key.clear();
        post(queueRemove);
    }
}

/** Once for each job. */
void QueueController::announceBuilding(const QueueInfo& queue)
{
    const FunBuildInfo* building = getBuilding(queue);
    // In any other state the building has no work to report.
    if (!building ||
        (building->state != FunBuildInfo::constructing && building->state != FunBuildInfo::upgrading))
        return;
    const auto shown = shownBuildFinishes.find(queue.qid);
    // The job keeps its key after its end, so the tick returns here every second on the world map.
    // Key and times together tell this job from a later one on the same queue.
    if (shown != shownBuildFinishes.end() && shown->second.key == queue.key &&
        shown->second.startTime == queue.startTime && shown->second.endTime == queue.endTime &&
        shown->second.updateTime == queue.updateTime)
        return;
    shownBuildFinishes[queue.qid] = queue;
    // The push of its end may have raised the record already.
    const auto& levels = FunBuildController::getInstance()->m_nextLevels;
    const auto next = levels.find(building->itemId);
    // A level noted in m_nextLevels is taken as it is. Otherwise a new building reaches 1, and an
    // upgrade from 4 reaches 5; adding one again after the push would announce a level too many.
    const int reached = next != levels.end()                            ? next->second.level
                        : building->state == FunBuildInfo::constructing ? 1
                                                                        : building->level + 1;
    const auto power = building->powers.find(reached);
    // A level without an entry among the powers is shown with a gain of 0.
    UIComponent::getInstance()->showFlyCBTitleView(finishedText(*building, reached), building->exp,
                                                   power == building->powers.end() ? 0 : power->second);
    SoundController::sharedSound()->playEffects("ui_buildfinish");
}
