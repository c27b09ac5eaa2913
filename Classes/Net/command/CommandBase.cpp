/*
 * Carries a request from its construction to its end. The constructor fills the data, `send`
 * settles how doubles are recognised and hands the command to `NetController`. A reply enters by
 * `handleRecieve`, which passes its params to `takeAnswer`, and from there to `take` or `refuse`;
 * the manner decides which callback hears of it. A lost or doubled request ends in the fail
 * callback instead. Callbacks go through `runOnce`, which empties the slot it uses.
 */
#include "Net/command/CommandBase.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCINIParser.h"
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/Orders.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"

const CommandBase::Manner CommandBase::usual = {textDialog, withError, withParams};
const CommandBase::Manner CommandBase::hinted = {textHint, withError, withParams};
const CommandBase::Manner CommandBase::silent = {logged, withError, withParams};

CommandBase::CommandBase(const std::string& key, CheckType type, ValueDict* check) : CommandBase(key, usual)
{
    // Any type but `never` given here keeps `send` from consulting the order table.
    m_checkType = type;
    m_checkDict = check;
}

CommandBase::CommandBase(const std::string& key, const Manner& manner) : m_command(key), m_manner(manner)
{
    LOG_INFO("CommandBase:%s", key.c_str());
    m_data = ValueDict::create();
    // The time is that of construction, not of sending: a command that is held back keeps the
    // older one.
    putParam("cmdBaseTime", std::to_string(worldTime()));
}

CommandBase::~CommandBase()
{
    LOG_INFO("~CommandBase:%s", m_command.c_str());
}

bool CommandBase::handleRecieve(ValueDict* reply)
{
    // False leaves the reply unclaimed. With `needsParams`, even a reply with the right key is
    // declined when it has no "params".
    if (!checkCmd(reply) || (m_manner.needsParams && !reply->getDict("params")))
        return false;
    takeAnswer(paramsOf(reply));
    return true;
}

void CommandBase::takeAnswer(ValueDict* params)
{
    const std::string code = params->getText("errorCode");
    if (!code.empty())
        return refuse(code, params);
    take(params);
    if (m_manner.success != uncalled)
        callSuccess(NetResult::createWithSuccess(m_manner.success == withParams ? params : nullptr));
}

void CommandBase::refuse(const std::string& code, ValueDict* params)
{
    showError(code, m_manner.error);
    if (m_manner.failure == withError)
        callFail(NetResult::createWithFail(params));
    else if (m_manner.failure != uncalled)
        callFail(NetResult::create(NetResult::success, m_manner.failure == withParams ? params : nullptr));
}

void CommandBase::handleNoReply()
{
    callFail(NetResult::create(NetResult::noReply, nullptr));
    // The command is read again after its callback has run, so the caller must hold a reference
    // throughout. A send time of 0 means it never went out.
    tellLostOrder(m_command, m_timeSended != 0);
}

void CommandBase::handleDouble()
{
    callFail(NetResult::createWithFail(nullptr));
}

void CommandBase::once()
{
    m_checkType = CheckType::sameValues;
    // This is the data itself and no copy, so parameters put after this call count in the
    // comparison too.
    m_checkDict = m_data;
}

void CommandBase::once(const std::string& value)
{
    m_checkType = CheckType::sameValues;
    m_checkDict = ValueDict::create();
    // Only this value is compared, as it is now. If "uid" is named, two orders for uid 7 are alike
    // even with counts 1 and 5.
    m_checkDict->set(value, m_data->get(value));
}

void CommandBase::send()
{
    const Order* order = findOrder(m_command);
    // A check chosen beforehand, by the constructor, `once` or `setCheckType`, wins over the
    // table. If an order has several flags, the first match below decides.
    if (order && m_checkType == CheckType::never)
    {
        if (order->taps & Order::once)
            once();
        else if (order->taps & Order::oncePer)
            once(order->asked);
        else if (order->taps & Order::alone)
            m_checkType = CheckType::sameKey;
    }
    NetController::shared()->send(this);
}

void CommandBase::sendAndRelease()
{
    send();
    // This gives up the creator's reference, so the creator must not touch the command afterwards.
    release();
}

void CommandBase::setCallback(ObjectCallback* callback)
{
    setSuccessCallback(callback);
    setFailCallback(callback);
}

void CommandBase::putParam(const std::string& key, RefObject* value)
{
    m_data->set(key, value);
}

void CommandBase::putParam(const std::string& key, const std::string& value)
{
    m_data->set(key, value);
}

// Without this overload a string literal would pick the `bool` one, as C++ prefers that built-in
// conversion to making a `std::string`.
void CommandBase::putParam(const std::string& key, const char* value)
{
    m_data->set(key, value);
}

void CommandBase::putParam(const std::string& key, int value)
{
    m_data->set(key, value);
}

void CommandBase::putParam(const std::string& key, long value)
{
    m_data->set(key, static_cast<long long>(value));
}

void CommandBase::putParam(const std::string& key, long long value)
{
    m_data->set(key, value);
}

void CommandBase::putParam(const std::string& key, bool value)
{
    m_data->set(key, value);
}

void CommandBase::putParam(const std::string& key, float value)
{
    m_data->set(key, BoxedFloat::create(value));
}

/** The slot is free before the call: the callback may send this very command again. */
static void runOnce(CCSafeObject<ObjectCallback>& slot, RefObject* result)
{
    // The local reference keeps the callback alive once the slot is cleared.
    const CCSafeObject<ObjectCallback> callback = slot;
    slot = nullptr;
    if (!callback)
        return;
    callback->setObject(result);
    callback->execute();
}

void CommandBase::callSuccess(NetResult* result)
{
    runOnce(m_successCallback, result);
}

void CommandBase::callFail(RefObject* result)
{
    runOnce(m_failCallback, result);
}

bool CommandBase::checkCmd(ValueDict* reply)
{
    return reply && reply->getText("cmd") == m_command;
}

ValueDict* CommandBase::getParams(ValueDict* reply)
{
    if (!checkCmd(reply))
        return nullptr;
    ValueDict* params = paramsOf(reply);
    const std::string code = params->getText("errorCode");
    if (code.empty())
        return params;
    // The default notice applies here, a dialog, whatever the command's manner says.
    showError(code);
    return nullptr;
}

ValueDict* CommandBase::paramsOf(ValueDict* reply)
{
    return reply->dict("params");
}

void CommandBase::showError(const std::string& code, Error notice)
{
    LOG_INFO("errocode: '%s'", code.c_str());
    const CCINIParser* texts = LocalController::shared()->TextINIManager();
    if (notice == textDialog || notice == codeDialog)
    {
        // `textDialog` always looks the code up. `codeDialog` does so only if the text table has
        // it: an unlisted "busy" is shown as "busy". `logged` matches neither branch and leaves
        // just the log line.
        const bool isText = notice == textDialog || (texts && texts->has(code));
        CCCommonUtils::flyText(isText ? localText(code) : code);
    }
    else if (notice == textHint)
        hint(code);
}

ObjectCallback* CommandBase::getSuccessCallback()
{
    return m_successCallback;
}

void CommandBase::setSuccessCallback(ObjectCallback* callback)
{
    m_successCallback = callback;
}

ObjectCallback* CommandBase::getFailCallback()
{
    return m_failCallback;
}

void CommandBase::setFailCallback(ObjectCallback* callback)
{
    m_failCallback = callback;
}
