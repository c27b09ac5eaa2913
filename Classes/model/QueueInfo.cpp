/*
 * Turns a server entry into a work queue, and passes building jobs on to the controllers of the
 * city or the valley. Creating one from an entry can therefore change shared state, not just the
 * new object. `key` names the job and depends on the type of queue; `getTime` gives the clock to
 * compare its times with.
 */
#include "model/QueueInfo.h"

#include "Ext/Everyday.h"
#include "controller/DragonBuildingController.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "controller/WorldController.h"
#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

// Help can be asked for only when "isHelped" is sent and 0; a missing key means no.
QueueInfo::QueueInfo(ValueDict* entry)
    : type(entry->getInt("type")), canHelp(entry->has("isHelped") && entry->getInt("isHelped") == 0),
      endTime(worldTimeIn(entry, "endTime")), updateTime(worldTimeIn(entry, "updateTime")),
      startTime(worldTimeIn(entry, "startTime")), uuid(entry->getText("uuid"))
{
    qid = QueueController::qidOf(entry);
    ValueDict* job = entry->getDict("itemObj");
    itemId = job ? job->getInt("itemId") : 0;
    // An idle queue leaves with an empty `key`. Beyond this point `job` is not null, which the
    // cases below rely on.
    if (itemId == 0)
        return;
    switch (type)
    {
    case building:
        key = std::to_string(FunBuildController::getBuildKey(itemId, job->getInt("pos")));
        FunBuildController::getInstance()->pushBuildQueue(job);
        break;
    case valleyBuilding:
        if (!job->has("pos"))
            break;
        key = std::to_string(DragonBuildingController::getBuildKey(itemId, job->getInt("pos")));
        DragonBuildingController::getInstance()->pushBuildQueue(job);
        break;
    case march:
    case dragonEgg:
    case dragonBirth:
        break;
    default:
        // The kinds above `materials` that have no case of their own, such as the default 20, get
        // no key.
        if (type < 0 || type > materials)
            break;
        key = QueueController::getKey(itemId, type);
        // The cost is written to the controller's shared field, not to this queue.
        if (type == forging)
            job->read("cost", EquipmentController::getInstance()->m_curCreateCost);
        if (type == materials)
        {
            para = job->getInt("para");
            allId = job->getText("allId");
        }
    }
}

// A march needs the map's milliseconds; mixing the two clocks would be wrong by a factor of 1000.
double QueueInfo::getTime()
{
    return type == march ? WorldController::getInstance()->getTime() : worldTime();
}

// Since `qid`, `type`, `uuid` and `endTime` are not copied, the queue keeps its identity as well.
void QueueInfo::takeJob(const QueueInfo& other)
{
    key = other.key;
    itemId = other.itemId;
    canHelp = other.canHelp;
    updateTime = other.updateTime;
    startTime = other.startTime;
}

bool QueueInfo::trainsSoldiers() const
{
    return type == infantry || type == cavalry || type == archers || type == chariots;
}
