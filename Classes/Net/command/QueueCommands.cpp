#include "Net/command/QueueCommands.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/action/CallActions.h"

QueueRequest::QueueRequest(std::string command, const QueueInfo& queue, Take take)
    : command(std::move(command)), queue(queue), m_take(take)
{
}

bool QueueRequest::isAnsweredBy(ValueDict* params) const
{
    const ValueDict* entry = params->getDict("queue");
    if (!entry)
        entry = params;
    if (params->has("errorCode") || queue.qid == 0 || !entry->has("qid"))
        return true;
    return entry->getInt("qid") + QueueController::getQID(entry->getInt("type")) == queue.qid &&
           !QueueController::getInstance()->isRepeated(*this, params);
}

void QueueRequest::takeReply(ValueDict* params)
{
    if (params->has("errorCode"))
    {
        const bool isAskedByPlayer = command != "queue.finish" && command != "queue.tool";
        if (isAskedByPlayer && !m_hasFailed)
            CCCommonUtils::flyText(localText(params->getText("errorCode")));
        fail();
        return;
    }
    auto* queues = QueueController::getInstance();
    queues->rememberReply(*this, params);
    if (isOvertaken())
        queues->settleAccount(*this, params);
    else
        (queues->*m_take)(params);
}

bool QueueRequest::isOvertaken() const
{
    const QueueInfo* now = QueueController::getQueue(queue.qid);
    if (command == "queue.rent" || !now || now->key.empty())
        return false;
    // A building's next level has the same key as its last, but neither of its times.
    const bool hasOtherTimes = now->startTime != queue.startTime && now->updateTime != queue.updateTime;
    return now->key != queue.key || ((m_hasFailed || hasEndedHere) && hasOtherTimes);
}

void QueueRequest::loseReply(RefObject*)
{
    fail();
}

void QueueRequest::fail()
{
    if (m_hasFailed)
        return;
    m_hasFailed = true;
    QueueController::getInstance()->undoRequest(this);
}

QueueCommand::QueueCommand(const std::string& key, const QueueInfo& queue, QueueRequest::Take take)
    : CommandBase(key)
{
    auto* request = new QueueRequest(key, queue, take);
    m_request = request;
    request->release();
    setFailCallback(ObjectCallback::create(request, &QueueRequest::loseReply));
}

bool QueueCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    if (!m_request->isAnsweredBy(params))
        return false;
    m_request->takeReply(params);
    return true;
}

QueueOpenCommand::QueueOpenCommand(const std::string& uuid)
    : QueueCommand("queue.open", {}, &QueueController::endOpenQueue)
{
    putParam("uuid", uuid);
}

QueueCCDCommand::QueueCCDCommand(const QueueInfo& queue, const std::string& itemUuid, int gold)
    : QueueCommand("queue.ccd", queue, &QueueController::endCCDQueue)
{
    putParam("qUUID", queue.uuid);
    putParam("itemUUID", itemUuid);
    putParam("isGold", gold);
}

void QueueCCDCommand::setCost(const std::string& itemId, int count, bool hasEndedHere)
{
    m_request->itemId = itemId;
    m_request->itemCount = count;
    m_request->hasEndedHere = hasEndedHere;
}

QueueFinishCommand::QueueFinishCommand(const QueueInfo& queue)
    : QueueCommand("queue.finish", queue, &QueueController::endFinishQueue)
{
    putParam("uuid", queue.uuid);
}

QueueCancelCommand::QueueCancelCommand(const QueueInfo& queue)
    : QueueCommand("queue.cancel", queue, &QueueController::endCancelQueue)
{
    putParam("uuid", queue.uuid);
}

QueueRentCommand::QueueRentCommand(const QueueInfo& queue, int seconds)
    : QueueCommand("queue.rent", queue, &QueueController::endRentQueue)
{
    putParam("qUUID", queue.uuid);
    putParam("rentTime", seconds);
}

QueueRefreshCommand::QueueRefreshCommand()
    : QueueCommand("queue.tool", {}, &QueueController::endRefreshMateQueue)
{
}
