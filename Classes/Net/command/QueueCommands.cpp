/*
 * Sends the orders for a queue and passes the replies on to the `QueueController`. Each
 * constructor hands its request key and a controller method to `QueueCommand`, whose `takeAnswer`
 * calls that method through the stored pointer, for refusals too. Speeding up does more after this
 * call: it settles what the building shows, by confirming the shorter time or by asking for the
 * real one. Speeding up and renting also end a wait when no reply comes.
 */
#include "Net/command/QueueCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/NetController.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/QueueController.h"
#include "engine/base/ValueDict.h"
#include "model/FunBuildInfo.h"
#include "model/ServerTime.h"

QueueCommand::QueueCommand(const std::string& key, Take take) : CommandBase(key), m_take(take) {}

void QueueCommand::takeAnswer(ValueDict* params)
{
    (QueueController::getInstance()->*m_take)(params);
}

QueueOpenCommand::QueueOpenCommand(const std::string& uuid)
    : QueueCommand("queue.open", &QueueController::endOpenQueue)
{
    putParam("uuid", uuid);
}

QueueCCDCommand::QueueCCDCommand(const std::string& uuid, const std::string& itemUuid, int gold, int buildKey)
    : QueueCommand("queue.ccd", &QueueController::endCCDQueue), m_buildKey(buildKey)
{
    // `isUnderWay` looks for this parameter by the same name, so the two have to change together.
    putParam("qUUID", uuid);
    putParam("itemUUID", itemUuid);
    putParam("isGold", gold);
}

bool QueueCCDCommand::isUnderWay(const std::string& uuid)
{
    // Only the queue's id goes into the pattern: an order for the same queue counts whatever items
    // or gold it carries.
    ValueDict* order = ValueDict::create();
    order->set("qUUID", uuid);
    return NetController::shared()->checkIsAlreadyInQueue(CheckType::sameValues, "queue.ccd", order);
}

bool QueueCCDCommand::delaysPayment(const std::string& uuid)
{
    if (!isUnderWay(uuid))
        return false;
    hint("orderWaits");
    return true;
}

/** The popup of the items shows its wait sign until it hears of the queue's time. */
static void endWaitForNewTime()
{
    post(QueueController::queueTimeUpdate);
}

/** The building has as much work left as before, or more. */
static void askForTime(int buildKey)
{
    auto* city = FunBuildController::getInstance();
    // Key 0 stands for no building, so neither a lookup nor a request follows.
    FunBuildInfo* building = buildKey > 0 ? city->getFunbuildById_2(buildKey) : nullptr;
    if (!building)
        return;
    building->refreshPending = 1;
    city->getDataFromServer();
}

void QueueCCDCommand::takeAnswer(ValueDict* params)
{
    // The controller gets success and refusal alike, before the building is dealt with.
    QueueCommand::takeAnswer(params);
    auto* valley = DragonBuildingController::getInstance();
    if (!params->has("errorCode"))
        return valley->confirmSpeedUp(m_buildKey, worldTimeIn(params, "updateTime"));
    callFail(NetResult::createWithFail(params)); // first: the popup lists what the player has
    askForTime(m_buildKey);
    valley->resumeWork(m_buildKey);
    endWaitForNewTime();
}

void QueueCCDCommand::handleNoReply()
{
    // Without an answer `takeAnswer` doesn't run, so the popup's wait sign has to be ended here.
    endWaitForNewTime();
    QueueCommand::handleNoReply();
}

QueueFinishCommand::QueueFinishCommand(const std::string& uuid)
    : QueueCommand("queue.finish", &QueueController::endFinishQueue)
{
    putParam("uuid", uuid);
}

QueueCancelCommand::QueueCancelCommand(const std::string& uuid)
    : QueueCommand("queue.cancel", &QueueController::endCancelQueue)
{
    putParam("uuid", uuid);
}

QueueRentCommand::QueueRentCommand(const std::string& uuid, int seconds)
    : QueueCommand("queue.rent", &QueueController::endRentQueue)
{
    putParam("qUUID", uuid);
    putParam("rentTime", seconds);
}

void QueueRentCommand::handleNoReply()
{
    QueueController::getInstance()->removeRentWait();
    QueueCommand::handleNoReply();
}

QueueRefreshCommand::QueueRefreshCommand() : QueueCommand("queue.tool", &QueueController::endRefreshMateQueue)
{
}
