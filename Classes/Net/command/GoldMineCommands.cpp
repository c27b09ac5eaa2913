#include "Net/command/GoldMineCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/RewardKinds.h"
#include "controller/SocialController.h"
#include "model/GlobalData.h"

GoldMineCommand::GoldMineCommand(const std::string& key, Refusal refusal)
    : CommandBase(key), m_refusal(refusal)
{
}

bool GoldMineCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    const std::string error = params->getText("errorCode");
    if (error.empty())
    {
        takeResult(params);
        callSuccess(NetResult::createWithSuccess(params));
        return true;
    }
    if (m_refusal == shown)
        CCCommonUtils::flyText(error);
    callFail(NetResult::create(NetResult::success, nullptr));
    return true;
}

FBMineDigCommand::FBMineDigCommand() : GoldMineCommand("mine.dig", shown) {}

void FBMineDigCommand::takeResult(ValueDict* params)
{
    // The new total stands alone, or beside what the dig has brought.
    const ValueDict* find = params->getDict("gold");
    (find ? find : params)->read("gold", player().gold);
    if (const ValueDict* goods = params->getDict("goods"))
        takeItem(goods);
    SocialController::getInstance()->parseCollect(params);
    post(ResourceInfo::resourcesUpdate);
}

FBMineFriendsCommand::FBMineFriendsCommand(const std::string& ids) : GoldMineCommand("mine.friend", silent)
{
    putParam("ids", ids);
}

FBMineCallHelpCommand::FBMineCallHelpCommand(const std::string& uids, const std::string& servers,
                                             const std::string& fbName)
    : GoldMineCommand("mine.callHelp", silent)
{
    putParam("uids", uids);
    putParam("servers", servers);
    putParam("fbName", fbName);
}

FBGetGlodMineCommand::FBGetGlodMineCommand() : GoldMineCommand("mine.bind", shown) {}

FBSendWorkerCommand::FBSendWorkerCommand() : GoldMineCommand("mine.self", shown) {}

FBMineHelpCommand::FBMineHelpCommand(int server, const std::string& gUid, const std::string& fbName)
    : GoldMineCommand("mine.help", silent)
{
    putParam("server", server);
    putParam("gUid", gUid);
    putParam("fbName", fbName);
}

MineHelpInfoCommand::MineHelpInfoCommand() : GoldMineCommand("mine.help.info", shown) {}

FeedRecordCommand::FeedRecordCommand(const std::string& key) : GoldMineCommand("feed.record", silent)
{
    putParam("key", key);
}

FBCheckRequestCommand::FBCheckRequestCommand(const std::string& ids) : CommandBase("fbId.confirm")
{
    putParam("ids", ids);
}

bool FBCheckRequestCommand::handleRecieve(ValueDict* reply)
{
    if (ValueDict* params = getParams(reply))
        callSuccess(NetResult::createWithSuccess(params));
    return checkCmd(reply);
}

InviteFBIdAcceptCommand::InviteFBIdAcceptCommand(const std::string& fbId)
    : GoldMineCommand("invite.fbId.accept", silent)
{
    putParam("fbId", fbId);
}
