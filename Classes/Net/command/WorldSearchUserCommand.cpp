/*
 * Asks the server for players whose names match and rewrites the reply's "list" under the keys the
 * chat window uses. The reply goes first to the command's success callback and then, only while
 * the search flag of MailController is set, to the chat window's stage. That flag is shared with
 * the other views that search, so it is cleared once the players are handed over, and also after a
 * refusal or a lost reply.
 */
#include "Net/command/WorldSearchUserCommand.h"

#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "view/popup/offers/VipUtil.h"

/** In the chat window's words. */
static ValueDict* userInfoOf(const ValueDict* player)
{
    const bool hasVip = player->has("vipLevel"); // which are points
    ValueDict* user = ValueDict::create();
    user->set("uid", player->getText("uid"));
    user->set("allianceId", player->getText("allianceId"));
    // A rank that is missing becomes -1, which keeps it apart from a rank of 0 that the server has
    // sent; the two server ids below do the same.
    user->set("allianceRank", player->getInt("rank", -1));
    user->set("userName", player->getText("name"));
    user->set("headPic", player->getText("pic", "g004"));
    user->set("headPicVer", player->getInt("picVer"));
    user->set("mGmod", player->getInt("gmFlag"));
    user->set("lastUpdateTime", player->getInt("lastUpdateTime"));
    // The player's entry holds VIP points while the chat window gets a level, hence the
    // conversion. Without the key the level is 0 and VipUtil is not asked.
    user->set("vipLevel", hasVip ? VipUtil::getVipLevel(player->getInt("vipLevel")) : 0);
    user->set("vipEndTime", player->getInt("vipEndTime"));
    user->set("asn", player->getText("abbr"));
    user->set("serverId", player->getInt("serverId", -1));
    user->set("crossFightSrcServerId", player->getInt("crossFightSrcServerId", -1));
    for (const ValueDict::Entry& entry : *user)
        LOG_HERE("%s %s", entry.key.c_str(), user->getText(entry.key).c_str());
    return user;
}

WorldSearchUserCommand::WorldSearchUserCommand(const std::string& name, int page)
    : CommandBase("world.search.user", {.error = textDialog, .failure = bare, .needsParams = true})
{
    putParam("name", name);
    putParam("page", page);
}

void WorldSearchUserCommand::take(ValueDict* params)
{
    // The flag is read only after the success callback has been called.
    callSuccess(NetResult::createWithSuccess(params));
    if (MailController::getInstance()->getIsSearchUser())
        parseSearchedResult(params);
}

void WorldSearchUserCommand::refuse(const std::string& code, ValueDict* params)
{
    // Else the next search of any view would go to the chat window.
    MailController::getInstance()->setIsSearchUser(false);
    CommandBase::refuse(code, params);
}

void WorldSearchUserCommand::handleNoReply()
{
    MailController::getInstance()->setIsSearchUser(false);
    CommandBase::handleNoReply();
}

// A reply without "list" still hands over an empty array, so the chat window gets an answer and
// the search flag is cleared.
void WorldSearchUserCommand::parseSearchedResult(ValueDict* params)
{
    LOG_HERE("parseSearchedResult");
    if (!params)
    {
        LOG_HERE("param==NULL");
        return;
    }
    ValueArray* users = ValueArray::create();
    LOG_HERE("parseSearchedResult 1 ");
    if (const ValueArray* players = params->getArray("list"))
    {
        LOG_HERE("members count %d", players->count());
        for (const ValueDict* player : recordsOf(players))
            users->add(userInfoOf(player));
    }
    LOG_HERE("parseSearchedResult 3");
    LOG_HERE("memberArr->count():%d", users->count());

    // A reference to the shared counter, so the increment below moves on the number for the next
    // search. With the counter at 3, the users are stored under 3, the chat is told 3, and the
    // next result goes under 4.
    int& batch = ChatServiceGlintbox::m_curUserInfoIndex;
    ChatController::getInstance()->m_userInfoStage->set(batch, users);
    // Only the number is passed on, so the users must already be on the stage under it.
    ChatServiceGlintbox::notifySearchedUserInfo(batch);
    batch++;
    MailController::getInstance()->setIsSearchUser(false);
}
