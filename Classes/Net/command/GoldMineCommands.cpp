/*
 * Fills in the parameters of the gold mine requests and chooses how each shows an error. Replies
 * are left to the base classes and the callbacks, except for a dig: FBMineDigCommand overrides
 * take, writes the gold and goods into the player's data and posts the resource notice instead.
 */
#include "Net/command/GoldMineCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/RewardKinds.h"
#include "controller/SocialController.h"
#include "model/GlobalData.h"

FBMineDigCommand::FBMineDigCommand() : GoldMineCommand("mine.dig", codeDialog) {}

// If "gold" is the number 500, getDict finds no dictionary and 500 is read from the reply itself;
// if it is a dictionary, the member "gold" inside it is read. The value replaces the player's gold
// and must not be added to it.
void FBMineDigCommand::take(ValueDict* params)
{
    // The new total stands alone, or beside what the dig has brought.
    const ValueDict* find = params->getDict("gold");
    (find ? find : params)->read("gold", player().gold);
    if (const ValueDict* goods = params->getDict("goods"))
        takeItem(goods);
    SocialController::getInstance()->parseCollect(params);
    // Posted last, so that listeners see the gold and goods after the dig.
    post(ResourceInfo::resourcesUpdate);
}

FBMineFriendsCommand::FBMineFriendsCommand(const std::string& ids) : GoldMineCommand("mine.friend", logged)
{
    putParam("ids", ids);
}

FBMineCallHelpCommand::FBMineCallHelpCommand(const std::string& uids, const std::string& servers,
                                             const std::string& fbName)
    : GoldMineCommand("mine.callHelp", logged)
{
    putParam("uids", uids);
    putParam("servers", servers);
    putParam("fbName", fbName);
}

FBGetGlodMineCommand::FBGetGlodMineCommand() : GoldMineCommand("mine.bind", codeDialog) {}

FBSendWorkerCommand::FBSendWorkerCommand() : GoldMineCommand("mine.self", codeDialog) {}

FBMineHelpCommand::FBMineHelpCommand(int server, const std::string& gUid, const std::string& fbName)
    : GoldMineCommand("mine.help", logged)
{
    putParam("server", server);
    putParam("gUid", gUid);
    putParam("fbName", fbName);
}

MineHelpInfoCommand::MineHelpInfoCommand() : GoldMineCommand("mine.help.info", codeDialog) {}

FeedRecordCommand::FeedRecordCommand(const std::string& key) : GoldMineCommand("feed.record", logged)
{
    putParam("key", key);
}

// Derives from CommandBase directly because GoldMineCommand would set a bare failure callback;
// here the dialog alone answers a refusal.
FBCheckRequestCommand::FBCheckRequestCommand(const std::string& ids)
    : CommandBase("fbId.confirm", {.error = textDialog, .success = withParams})
{
    putParam("ids", ids);
}

InviteFBIdAcceptCommand::InviteFBIdAcceptCommand(const std::string& fbId)
    : GoldMineCommand("invite.fbId.accept", logged)
{
    putParam("fbId", fbId);
}
