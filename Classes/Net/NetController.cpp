/*
 * Takes commands in, sends them or holds them back, and finds the one that a reply belongs to.
 * send puts a command into m_pending while there is no connection or the first data are missing;
 * one that goes out moves to m_inFlight with its time. handleRecieve offers a reply to the
 * commands in flight, and PushBase gets what none of them takes. checkSendTimeout removes those
 * that have waited too long, and once the log-in is finished onSendPendRequest releases the held
 * ones one by one.
 */
#include "Net/NetController.h"

#include "Ext/CCAsyncTask.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/LogInData.h"
#include "Net/Orders.h"
#include "Net/command/LoginCommand.h"
#include "Net/command/PaymentCommands.h"
#include "Net/command/PaysAhead.h"
#include "Net/push/PushBase.h"
#include "Net/push/SessionPushes.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "model/GlobalData.h"
#include "model/PaidAhead.h"

#include <algorithm>

// The commands: which go out, which wait, and who gets a reply. The connection is in NetConnection.cpp.

namespace
{
constexpr int patience = 60; // seconds for a reply
// Seconds between two held commands, so that ten of them take about five seconds.
constexpr float releaseInterval = 0.5f;

/** Sets the flag for the length of a scope. */
class Processing
{
public:
    explicit Processing(bool& flag) : m_flag(flag) { m_flag = true; }
    ~Processing() { m_flag = false; }

private:
    bool& m_flag;
};

int deviceTime()
{
    return static_cast<int>(Clock::now());
}

// All run in a later frame: whoever is working through a list is done by then.

void sendLater(CommandBase* command)
{
    CCAsyncTask::sharedTaskManager()->push(VoidCallback::create(command, &CommandBase::send));
}

void failLater(CommandBase* command)
{
    // Noted at once, while handleNoReply runs later: by then LogInData::followLost already knows
    // of the loss.
    LogInData::shared()->noteLost(command->getCommand());
    CCAsyncTask::sharedTaskManager()->push(VoidCallback::create(command, &CommandBase::handleNoReply));
}

/** Only the log-in data tell whether it went through. The server tells a new treasure map only once. */
bool isOrder(CommandBase* command)
{
    const std::string& key = command->getCommand();
    return isPlayersOrder(key) || key == "treasuremap.get" || dynamic_cast<PaymentVerifyCommand*>(command);
}

void dropLater(CommandBase* command)
{
    CCAsyncTask::sharedTaskManager()->push(VoidCallback::create(command, &CommandBase::handleDouble));
}

/** Sets `paidSince` for the length of a scope. */
class PaidSince
{
public:
    /** The server hears of what is held back last. */
    template <class Orders>
    PaidSince(CommandBase* answered, const ValueDict* reply, const Orders& inFlight, const Orders& heldBack)
    {
        // A reply with another key isn't this command's answer, so nothing is counted.
        if (answered->getCommand() != reply->getText("cmd"))
            return;
        // Counts what was sent after the answered command, then what is held back. With A, B and C
        // in flight, a reply to B counts C and the whole of m_pending, but not A.
        const auto own = std::ranges::find(inFlight, answered, &Orders::value_type::getObject);
        if (own != inFlight.end())
            count(std::next(own), inFlight.end());
        count(heldBack.begin(), heldBack.end());
    }
    // Empties the sum even if nothing was counted, so no price reaches the next reply.
    ~PaidSince() { paidSince() = {}; }
    PaidSince(const PaidSince&) = delete;

private:
    template <class Iterator>
    static void count(Iterator order, Iterator end)
    {
        for (; order != end; ++order)
            if (const auto* payer = dynamic_cast<PaysAhead*>(order->getObject()))
                payer->addPrice(paidSince());
    }
};

// Equal means the same kind of scalar and the same text. Null and values without a scalar form are
// unequal even to themselves, so commands with such parameters don't pass for doubles.
bool areEqual(const RefObject* one, const RefObject* other)
{
    const BoxedValue* a = one ? one->asScalar() : nullptr;
    const BoxedValue* b = other ? other->asScalar() : nullptr;
    if (!a || !b || a->getKind() != b->getKind())
        return false;
    return a->toText() == b->toText();
}

// Each entry of check but cmdBaseTime must have its equal in params, which may hold more: a check
// for itemId 5 fits params with itemId 5 and a number. An empty check fits any params, while a
// missing one fits only missing params.
bool hasValues(const ValueDict* params, const ValueDict* check)
{
    if (!params || !check)
        return params == check;
    return std::ranges::all_of(
        *check, [=](const ValueDict::Entry& entry)
        { return entry.key == "cmdBaseTime" || areEqual(entry.value, params->get(entry.key)); });
}
} // namespace

NetController::NetController()
{
    LocalController* configuration = LocalController::shared();
    m_ip = configuration->getServerIp();
    m_port = configuration->getServerPort();
    m_zone = configuration->getZone();

    CCSafeNotificationCenter* center = CCSafeNotificationCenter::sharedNotificationCenter();
    center->addObserver(this, &NetController::onConnectionLost, "NConnectionLost");
    center->addObserver(this, &NetController::onLoginFinish, PushInit::loginInit);
    center->addObserver(this, &NetController::onReLogin, "LoginKick");
}

NetController* NetController::shared()
{
    static NetController* controller = nullptr;
    if (!controller)
    {
        controller = new NetController;
        // Comes after the constructor, so that a saved server replaces the configured one.
        controller->useSavedServer();
    }
    return controller;
}

void NetController::send(CommandBase* command)
{
    const Processing processing(m_processing);
    const std::string& key = command->getCommand();
    // Stands before the notice and the queues: a double posts no orderGiven and is neither sent
    // nor held.
    if (checkIsAlreadyInQueue(command->getCheckType(), key, command->getCheckDict()))
    {
        LOG_HERE("skip request %s 0x%p", key.c_str(), static_cast<void*>(command));
        return dropLater(command);
    }
    LOG_HERE("sending request %s 0x%p", key.c_str(), static_cast<void*>(command));
    if (isGivenOnceATap(key))
        post(orderGiven);

    if (!isConnected())
    {
        LOG_HERE("not connected, request stacked and do reconnect");
        // Held before doConnect, as onConnection looks for a waiting login in m_pending.
        m_pending.emplace_back(command);
        if (!Director::shared()->hasEnded()) // some windows ask for something as they leave
            doConnect(nullptr);
    }
    else if (!GlobalData::shared()->initFinished && key != "login" && key != "login.init")
    {
        // Until the first data are there only login and login.init pass. The others wait for
        // onLoginFinish to start their release.
        LOG_HERE("not init, request stacked and do reconnect");
        m_pending.emplace_back(command);
        LOG_HERE("requestPending command = %s", key.c_str());
    }
    else if (key == "login")
    {
        if (m_isLogout)
            LOG_HERE("connected but not login, do relogin");
        // The cast relies on the key "login" being used by LoginCommand alone.
        doLogin(static_cast<LoginCommand*>(command));
        waitForReply(command);
    }
    else if (!m_isLogout)
    {
        key == "logout" ? doLogout(command) : doSend(command);
        waitForReply(command);
    }
}

/** Unless the connection broke just now, so that the command waits for the next one. */
void NetController::waitForReply(CommandBase* command)
{
    if (std::ranges::find(m_pending, command, &CCSafeObject<CommandBase>::getObject) != m_pending.end())
        return;
    // The time is taken here, so what a command spent in m_pending doesn't count towards its
    // minute.
    command->setTimeSended(deviceTime());
    m_inFlight.emplace_back(command);
    LogInData::shared()->noteSent(command->getCommand());
}

// Looks through both the held commands and those in flight. sameKey ignores check, sameValues
// compares it with the parameters, and never answers false without looking.
bool NetController::checkIsAlreadyInQueue(CheckType type, const std::string& key, ValueDict* check)
{
    const auto isAlike = [&](CommandBase* waiting)
    {
        return waiting->getCommand() == key &&
               (type == CheckType::sameKey ||
                (type == CheckType::sameValues && hasValues(waiting->getData(), check)));
    };
    return type != CheckType::never &&
           (std::ranges::any_of(m_pending, isAlike) || std::ranges::any_of(m_inFlight, isAlike));
}

void NetController::handleRecieve(ValueDict* reply)
{
    post(messageComes);
    // A handler may send, and may empty the lists.
    Commands waiting = m_inFlight;
    // The named order moves to the front and the others keep their sequence, so it is offered the
    // reply first.
    if (const CommandBase* named = findNamedOrder(waiting, reply))
        std::stable_partition(waiting.begin(), waiting.end(),
                              [named](CommandBase* command) { return command == named; });
    for (CommandBase* command : waiting)
    {
        // Made before the handler runs, while the command still has its place in m_inFlight, and
        // undone at the end of each round.
        const PaidSince laterPrices(command, reply, m_inFlight, m_pending);
        if (!command->handleRecieve(reply))
            continue;
        // Searched for anew, because the handler may have changed or emptied m_inFlight.
        const auto taken = std::ranges::find(m_inFlight, command, &CCSafeObject<CommandBase>::getObject);
        if (taken != m_inFlight.end())
            m_inFlight.erase(taken);
        return;
    }
    // An answer after its order's minute. Another order of the kind may have taken one that wasn't its own.
    if (isPlayersOrder(reply->getText("cmd")) && GlobalData::shared()->initFinished && !m_isLogout)
        LogInData::shared()->renewAfterLostOrder();
    PushBase::handleResponse(reply);
}

void NetController::checkSendTimeout(float)
{
    if (m_isLogout)
        return;
    // At a device time of 1000 the limit is 940: a command sent at 940 stays, one sent at 939
    // goes.
    const int limit = deviceTime() - patience;
    bool isOrderLost = false;
    std::erase_if(m_inFlight,
                  [=, &isOrderLost](CommandBase* command)
                  {
                      if (command->getTimeSended() >= limit)
                          return false;
                      LOG_HERE("request %s 0x%p timeout time %d time send %d", command->getCommand().c_str(),
                               static_cast<void*>(command), limit,
                               static_cast<int>(command->getTimeSended()));
                      // The log-in data are asked for again rather than given up, so login.init
                      // isn't noted as lost.
                      command->getCommand() == "login.init" ? sendLater(command) : failLater(command);
                      isOrderLost = isOrderLost || isOrder(command);
                      return true;
                  });
    // One request covers the whole round, however many orders were lost in it.
    if (isOrderLost)
        LogInData::shared()->renewAfterLostOrder();
}

void NetController::onLoginFinish(RefObject*)
{
    // With nothing held back no timer is needed; onSendPendRequest ends its own once the list is
    // empty or the connection gone.
    if (!m_pending.empty())
        Scheduler::shared()->schedule(&NetController::onSendPendRequest, this, releaseInterval);
}

void NetController::onSendPendRequest(float)
{
    if (m_pending.empty() || !isConnected())
    {
        Scheduler::shared()->unschedule(&NetController::onSendPendRequest, this);
        return;
    }
    // The send happens in a later frame, after the erase below. Were the command still in
    // m_pending, checkIsAlreadyInQueue could take it for its own double and drop it.
    sendLater(m_pending.front());
    m_pending.erase(m_pending.begin());
}

// Cuts only the callbacks that lead to this target. The commands stay in their lists and still
// take their replies.
void NetController::cancelForTarget(RefObject* target)
{
    for (const Commands* commands : {&m_pending, &m_inFlight})
    {
        for (CommandBase* command : *commands)
        {
            if (command->getSuccessCallback() && command->getSuccessCallback()->getCallTarget() == target)
                command->setSuccessCallback(nullptr);
            if (command->getFailCallback() && command->getFailCallback()->getCallTarget() == target)
                command->setFailCallback(nullptr);
        }
    }
}

// Concerns only what is held back; commands in flight go on waiting for their replies.
void NetController::clearRequestQueue()
{
    failAll(m_pending);
    // Or it would send the next log-in, beside the one that the new connection sends.
    Scheduler::shared()->unschedule(&NetController::onSendPendRequest, this);
}

// The commands hear of it in a later frame, so what their handlers send anew isn't swept away by
// the clear.
void NetController::failAll(Commands& commands)
{
    for (CommandBase* command : commands)
        failLater(command);
    commands.clear();
}

// Unlike failAll it drops the commands silently: no handleNoReply follows, and LogInData notes no
// loss.
void NetController::clearAllRequest()
{
    m_inFlight.clear();
    m_pending.clear();
    Scheduler::shared()->unschedule(&NetController::onSendPendRequest, this);
}

// True during a send and while something is held back; commands that merely wait for a reply don't
// count.
bool NetController::isProcessing() const
{
    return m_processing || !m_pending.empty();
}
