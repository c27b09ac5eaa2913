#include "Net/command/KingdomCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

namespace
{
std::string errorOf(const ValueDict* params)
{
    return params->getText("errorCode");
}

void tellSender(CommandBase* command, ValueDict* params)
{
    if (errorOf(params).empty())
        command->callSuccess(NetResult::createWithSuccess(params));
    else
        command->callFail(NetResult::create(NetResult::success, nullptr));
}

void logError(const ValueDict* params)
{
    if (!errorOf(params).empty())
        LOG_INFO("errorCode = %s", errorOf(params).c_str());
}
} // namespace

// The government

bool KingdomOfficersCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    tellSender(this, paramsOf(reply));
    return true;
}

bool KingdomExecCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    if (const std::string code = errorOf(params); !code.empty())
    {
        CCCommonUtils::flyText(localText(code));
        LOG_INFO("KingdomExecCommand error=%s", code.c_str());
    }
    tellSender(this, params);
    return true;
}

KingdomKingChooseCommand::KingdomKingChooseCommand(const std::string& uid)
    : CommandBase("kingdom.king.choose")
{
    putParam("uid", uid);
}

bool KingdomKingChooseCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    logError(paramsOf(reply));
    tellSender(this, paramsOf(reply));
    return true;
}

KingdomCheckNameCommand::KingdomCheckNameCommand(const std::string& name)
    : CommandBase("kingdom.check.name"), m_name(name)
{
    putParam("name", name);
}

bool KingdomCheckNameCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    params->set("name", m_name);
    tellSender(this, params);
    return true;
}

bool KingdomBannerCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    logError(paramsOf(reply));
    tellSender(this, paramsOf(reply));
    return true;
}

// The king's gifts

KingsGiftGetInfoCommand::KingsGiftGetInfoCommand() : QueryCommand("Get.King.Present.Info", errorHint)
{
    putParam("uid", player().uid);
}

KingsGiftPostCommand::KingsGiftPostCommand(const std::string& toUserId, const std::string& presentId,
                                           std::string toUserName, std::string presentName)
    : CommandBase("Send.King.Present"), m_toUserName(std::move(toUserName)),
      m_presentName(std::move(presentName))
{
    putParam("toUserId", toUserId);
    putParam("presentId", wholeOf(presentId));
}

bool KingsGiftPostCommand::handleRecieve(ValueDict* reply)
{
    constexpr const char* hasGiftAlready = "110117";
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    const std::string code = errorOf(params);
    if (code.empty())
    {
        hint("110131");
        callSuccess(NetResult::createWithSuccess(params));
    }
    else if (code == hasGiftAlready)
    {
        hint(code, {m_toUserName});
    }
    else
    {
        showError(code, errorHint);
    }
    return true;
}

GetKingsGiftHistoryCommand::GetKingsGiftHistoryCommand() : QueryCommand("Get.King.Present.Record", errorHint)
{
    putParam("page", 1);
}

// Past kings

GetFightOfKingRecord::GetFightOfKingRecord(int serverId, int page) : CommandBase("Get.FightOfKing.Record")
{
    putParam("page", page);
    putParam("serverId", serverId);
}

bool GetFightOfKingRecord::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    if (ValueDict* params = getParams(reply))
        callSuccess(NetResult::createWithSuccess(params));
    else
        callFail(NetResult::create(NetResult::success, paramsOf(reply)));
    return true;
}
