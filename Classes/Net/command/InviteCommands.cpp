/*
 * Sends invitation codes and claims for rewards. The answers go to the success callback, to a
 * message that has the tools refreshed, or to the controller of the invited friends, depending on
 * the command.
 */
#include "Net/command/InviteCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/ToolController.h"

InviteAcceptCommand::InviteAcceptCommand(const std::string& code) : CommandBase("invite.accept")
{
    putParam("code", code);
}

void InviteAcceptCommand::takeAnswer(ValueDict* params)
{
    callSuccess(NetResult::createWithSuccess(params));
}

InviteRewardCommand::InviteRewardCommand(int count) : CommandBase("invite.reward", silent)
{
    putParam("count", count);
}

void InviteRewardCommand::takeAnswer(ValueDict* params)
{
    CommandBase::takeAnswer(params);
    post(ToolController::refreshToolData);
}

InvitedFriendsGerRewardCmd::InvitedFriendsGerRewardCmd(const std::string& inviteeUid, int rewardLevel)
    : CommandBase("invite.reward")
{
    putParam("uid", inviteeUid);
    putParam("rewardlevel", std::to_string(rewardLevel));
}

bool InvitedFriendsGerRewardCmd::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // The uid is read back from the request's own data, so the controller learns which friend the
    // reply is about. A reply without params still counts as handled.
    if (reply->has("params"))
        InvitedFriendsListController::getInstance()->endGetReward(paramsOf(reply), getData()->getText("uid"));
    return true;
}
