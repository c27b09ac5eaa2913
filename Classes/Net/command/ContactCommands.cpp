/*
 * Sends the friend requests and routes each reply to the `FriendsController` method chosen at
 * construction. The shared `handleRecieve` does all the receiving, so a derived command only names
 * its key, its method and its parameters. The controller hears successes and refusals alike,
 * before the fail callback.
 */
#include "Net/command/ContactCommands.h"

#include "controller/FriendsController.h"

ContactCommand::ContactCommand(const std::string& key, Taker take, std::optional<std::string> uid)
    : CommandBase(key), m_take(take), m_uid(std::move(uid))
{
}

bool ContactCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // A reply without "params" is claimed, but neither the controller nor a callback hears of it.
    if (!reply->has("params"))
        return true;
    ValueDict* params = paramsOf(reply);
    // The uid is written into the reply's params before the controller gets them, so it can tell
    // whom even a refusal concerns.
    if (m_uid)
        params->set(FriendsController::friendUidKey, *m_uid);
    (FriendsController::getInstance()->*m_take)(params);
    // Only a refusal reaches a callback here; a success goes to the controller alone.
    if (params->has("errorCode"))
        callFail(NetResult::createWithFail(params));
    return true;
}

ContactGetCmd::ContactGetCmd() : ContactCommand("contact.get", &FriendsController::endGetFriendsData) {}

ContactApplyCmd::ContactApplyCmd(const std::string& uid)
    : ContactCommand("contact.apply", &FriendsController::endApplyFriend)
{
    putParam("friendUid", uid);
}

ContactAcceptCmd::ContactAcceptCmd(const std::string& uid)
    : ContactCommand("contact.accept", &FriendsController::endAcceptApply, uid)
{
    putParam("friendUid", uid);
}

// `rejects` is not sent. It only picks the method that takes the reply: true leads to
// `endRejectApply`, false to `endDeleteFriend`.
ContactDeleteCmd::ContactDeleteCmd(const std::string& uid, bool rejects)
    : ContactCommand("contact.delete",
                     rejects ? &FriendsController::endRejectApply : &FriendsController::endDeleteFriend, uid)
{
    putParam("friendUid", uid);
}

ContactFavoCmd::ContactFavoCmd(const std::string& uid)
    : ContactCommand("contact.favo", &FriendsController::endUpToStarFriend, uid)
{
    putParam("friendUid", uid);
}

ContactFavoCancelCmd::ContactFavoCancelCmd(const std::string& uid)
    : ContactCommand("contact.favo.cancel", &FriendsController::endDownToNormalFriend, uid)
{
    putParam("friendUid", uid);
}

ContactDescCmd::ContactDescCmd(const std::string& uid, const std::string& description)
    : ContactCommand("contact.desc", &FriendsController::endChangeDescription, uid)
{
    putParam("friendUid", uid);
    putParam("description", description);
}

ContactVisitCmd::ContactVisitCmd(const std::string& uid)
    : ContactCommand("friend.visit", &FriendsController::endVisit, uid)
{
    // The request says "targetUid", yet the controller finds the uid under `friendUidKey`, as with
    // the other commands.
    putParam("targetUid", uid);
}

ContactFBGetCmd::ContactFBGetCmd(const std::string& ids)
    : ContactCommand("fb.friend.get", &FriendsController::updateFriendsWithFBinfo)
{
    putParam("fbids", ids);
}
