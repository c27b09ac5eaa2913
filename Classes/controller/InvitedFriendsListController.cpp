/*
 * Keeps a record for each invited friend by uid and claims the rewards they bring. The log-in list
 * fills m_invitedFriendDict; pushes and claim replies then replace single records. The list and
 * the push post hasReward when a reward waits. A claim leaves through startGetReward and its reply
 * is handled in endGetReward, which updates the friend's record and hands the rewards on.
 */
#include "controller/InvitedFriendsListController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/InviteCommands.h"
#include "Net/push/PushBase.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/InvitedFriendsInfo.h"

#include <algorithm>
#include <utility>

namespace
{
OnlyOne<InvitedFriendsListController> instance;

// True means that the player has been shown the error and the caller must stop, leaving the stored
// records as they are.
bool showsError(const ValueDict* data)
{
    if (!data->has("errorCode"))
        return false;
    hint(data->getText("errorCode"));
    return true;
}
} // namespace

InvitedFriendsListController* InvitedFriendsListController::getInstance()
{
    return instance.get([] { return new InvitedFriendsListController; });
}

void InvitedFriendsListController::purgeData()
{
    LOG_INFO("InvitedFriendsListController purgeData");
    instance.end();
}

// The list

void InvitedFriendsListController::endGetInvitedFriendsList(ValueDict* data)
{
    if (showsError(data) || !data->has("invitedFriendsList"))
        return;
    // The first list replaces what was there, such as a friend that a push brought earlier. Later
    // lists are merged in, and friends they do not mention stay.
    if (!std::exchange(m_listInitialised, true))
        m_invitedFriendDict->clear();
    for (ValueDict* entry : data->records("invitedFriendsList"))
    {
        InvitedFriendsInfo* info = InvitedFriendsInfo::create(entry);
        if (info->inviteeUid.empty())
            continue;
        m_invitedFriendDict->remove(info->inviteeUid); // to the end of the list
        m_invitedFriendDict->set(info->inviteeUid, info);
    }
    // The cast to a reference throws if the entry is of another type, so the dictionary must hold
    // nothing but InvitedFriendsInfo.
    const auto waits = [](const ValueDict::Entry& entry)
    { return dynamic_cast<const InvitedFriendsInfo&>(*entry.value).hasReward(); };
    // Looks at the whole dictionary, not just the new entries, and posts one notice however many
    // rewards wait.
    if (std::ranges::any_of(*m_invitedFriendDict, waits))
        post(hasReward);
}

void InvitedFriendsListController::endGetInvitedFriendsListLimit(ValueDict* data)
{
    if (data->read("invitedFriendsListLimit", m_invitedLimit))
        m_invitedLimit = std::max(m_invitedLimit, getInvitedNum());
}

void InvitedFriendsListController::handleResponse(ValueDict* message)
{
    if (message->getText("cmd") != "push.invite.update")
        return;
    // A push without parameters yields a record without a uid, which is dropped below.
    InvitedFriendsInfo* info = InvitedFriendsInfo::create(PushBase::paramsOrEmpty(message));
    if (info->inviteeUid.empty())
        return;
    // Unlike updateLocalList, this also adds a friend who was not known.
    m_invitedFriendDict->set(info->inviteeUid, info);
    if (info->hasReward())
        post(hasReward);
}

void InvitedFriendsListController::updateLocalList(ValueDict* record)
{
    InvitedFriendsInfo* info = InvitedFriendsInfo::create(record);
    if (m_invitedFriendDict->has(info->inviteeUid))
        m_invitedFriendDict->set(info->inviteeUid, info);
}

// Rewards

void InvitedFriendsListController::startGetReward(const std::string& inviteeUid, ObjectCallback* callback)
{
    // For an unknown uid nothing is sent, and the callback is not told.
    const auto* info = dynamic_cast<InvitedFriendsInfo*>(m_invitedFriendDict->get(inviteeUid));
    if (!info)
        return;
    // The level claimed comes from the stored record, so that record has to be current.
    auto* command = new InvitedFriendsGerRewardCmd(info->inviteeUid, info->nextLv);
    if (callback)
        command->setCallback(callback);
    // Gives up the command, so the callback has to be set before this line.
    command->sendAndRelease();
}

void InvitedFriendsListController::endGetReward(ValueDict* params, const std::string& /*inviteeUid*/)
{
    if (showsError(params))
        return;
    // The friend's record is renewed before the rewards are handed out. Either part may be missing
    // from the reply.
    if (ValueDict* inviter = params->getDict("inviter"))
        updateLocalList(inviter);
    if (ValueArray* rewards = params->getArray("reward"))
        GCMRewardController::getInstance()->retReward2(rewards, true);
}

// The first row with the level decides; without one the result is empty.
std::map<std::string, int> InvitedFriendsListController::getRewardItemByLevel(int level)
{
    for (const ValueDict* row : rowsOf("invitedFriendReward"))
    {
        if (!row->has("rewardlevel") || row->getInt("rewardlevel") != level)
            continue;
        const std::vector<std::string> items = CCCommonUtils::splitString(row->getText("item"), "|");
        const std::vector<std::string> counts = CCCommonUtils::splitString(row->getText("num"), "|");
        std::map<std::string, int> rewards;
        // "a|b" with "5|2" gives 5 of a and 2 of b. Entries without a partner are left out, and an
        // item named twice keeps its last count, not the sum.
        for (size_t i = 0; i < std::min(items.size(), counts.size()); ++i)
            rewards[items[i]] = wholeOf(counts[i]);
        return rewards;
    }
    return {};
}
