#include "Net/command/MaterialCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"

ToolCreateCommand::ToolCreateCommand(int itemId) : CommandBase("create.tool")
{
    putParam("itemId", std::to_string(itemId));
}

bool ToolCreateCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->retMakeTool(paramsOf(reply));
    return true;
}

MaterialCollection::MaterialCollection(const std::string& queueUuid)
{
    auto* queues = QueueController::getInstance();
    if (const QueueInfo* queue = QueueController::getQueue(queues->getQueueQidByUuid(queueUuid)))
        m_job = *queue;
}

void MaterialCollection::giveBack(RefObject* /*result*/)
{
    QueueInfo* queue = QueueController::getQueue(m_job.qid);
    if (m_job.key.empty() || !queue || queue->uuid != m_job.uuid || !queue->key.empty())
        return;
    queue->takeJob(m_job);
    ToolController::getInstance()->m_returnedMaterial = this;
    post(QueueController::queueAdd);
    post(ToolController::workshopGoesOn);
}

void MaterialCollection::end() const
{
    const QueueInfo* queue = QueueController::getQueue(m_job.qid);
    if (queue && queue->uuid == m_job.uuid && queue->key == m_job.key && queue->startTime == m_job.startTime)
        QueueController::getInstance()->startFinishQueue(m_job.qid, false);
}

ToolHavestCommand::ToolHavestCommand(const std::string& queueUuid) : CommandBase("havest.tool")
{
    putParam("quuid", queueUuid);
    putParam("index", 0);
    auto* collection = new MaterialCollection(queueUuid);
    m_collection = collection;
    collection->release();
    setFailCallback(ObjectCallback::create(collection, &MaterialCollection::giveBack));
}

bool ToolHavestCommand::handleRecieve(ValueDict* reply)
{
    auto* tools = ToolController::getInstance();
    if (!checkCmd(reply) || tools->isCollected(paramsOf(reply)))
        return false;
    tools->retGetMakeTool(paramsOf(reply));
    if (paramsOf(reply)->has("errorCode"))
        m_collection->giveBack();
    return true;
}

ToolQueueAddCommand::ToolQueueAddCommand(int num) : CommandBase("tool.queue.buy")
{
    putParam("num", num);
}

bool ToolQueueAddCommand::handleRecieve(ValueDict* reply)
{
    auto* tools = ToolController::getInstance();
    if (!checkCmd(reply) || tools->isPlaceKnown(paramsOf(reply)))
        return false;
    tools->endAddMakeToolQueue(paramsOf(reply));
    return true;
}

ToolQueueCancelCommand::ToolQueueCancelCommand(int index) : CommandBase("rm.tool")
{
    putParam("index", index);
}

bool ToolQueueCancelCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ToolController::getInstance()->endCancelMakeTool(paramsOf(reply));
    return true;
}
