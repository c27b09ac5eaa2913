/*
 * Reports what the player did and fetches small pieces of data. The one-way commands only fill in
 * parameters; the others act on the answer, by clearing the push cache, releasing the payment
 * flag, setting up resource packs or calling the scripts. `LuaCommand` does this in
 * `handleRecieve` and gives the script its request parameters back with the reply.
 */
#include "Net/command/RecordCommands.h"

#include "Ext/CCDevice.h"
#include "Ext/Everyday.h"
#include "controller/DynamicResourceController.h"
#include "controller/LuaController.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"

bool PayRecordCommand::isSendRecord = false;

DataRecordCommand::DataRecordCommand(int type, ValueArray* param, ValueArray* data)
    : OneWayCommand("stat.log")
{
    putParam("type", type);
    // A null or an empty array is left out, so the request has no such key at all.
    if (param && param->count() > 0)
        putParam("param", param);
    if (data && data->count() > 0)
        putParam("data", data);
}

GuideRecordCommand::GuideRecordCommand(const std::string& step) : OneWayCommand("stat.tt")
{
    putParam("id", step);
}

PushRecordCommand::PushRecordCommand(const std::string& received, const std::string& opened)
    : CommandBase("push.record")
{
    putParam("pushRecordData", received);
    putParam("pushClickData", opened);
}

void PushRecordCommand::takeAnswer(ValueDict* /*params*/)
{
    CCDevice::clearPushCache();
}

PayRecordCommand::PayRecordCommand(const std::string& exchangeId) : CommandBase("pay.action")
{
    putParam("exchangeId", exchangeId);
    putParam("pf", GlobalData::shared()->publishChannel);
}

void PayRecordCommand::takeAnswer(ValueDict* /*params*/)
{
    // The reply's content isn't looked at, so a refusal releases the flag as well.
    isSendRecord = false;
}

DRConfigCommand::DRConfigCommand() : CommandBase("drconfig.get")
{
    putParam("version", CCDevice::getVersionName());
}

void DRConfigCommand::takeAnswer(ValueDict* params)
{
    if (RefObject* packs = params->get("drconfig"))
        DynamicResourceController::getInstance()->initCommonInfo(packs);
}

LuaCommand::LuaCommand(const std::string& key, ValueDict* params)
    : CommandBase(key), m_params(params ? params : ValueDict::create())
{
    // An entry with an empty key isn't sent, yet it stays in `m_params` and so comes back to the
    // script under "infoDic".
    for (const ValueDict::Entry& entry : *m_params)
    {
        if (!entry.key.empty())
            putParam(entry.key, entry.value);
    }
}

bool LuaCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply) || !reply->has("params"))
        return false;
    ValueDict* params = paramsOf(reply);
    params->set("infoDic", m_params);
    params->set("addingTime", std::to_string(serverTime()));
    LuaController::getInstance()->backCMD(getCommand(), params);
    return true;
}
