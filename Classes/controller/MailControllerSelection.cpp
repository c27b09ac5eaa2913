/*
 * Keeps the player's ticks in three lists, for mail uids, sender uids and whole folders, and
 * deletes or claims rewards for them in bulk. A tick on a folder stands for its mails without
 * listing them. Both jobs run in two halves: the first sends one batch command with the uids and
 * folders, and the matching end method applies the outcome to the stored mails, unticks what was
 * handled and posts the two list changes. A saved mail, or one with an unclaimed reward, survives
 * a deletion.
 */
#include "controller/MailController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/Joined.h"
#include "Net/command/MailUpkeepCommands.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/MailCounters.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

#include <algorithm>
#include <utility>

namespace
{
/** The folders that the box shows as one row, and the category by which the server pages each. */
constexpr struct
{
    int folder;
    int category;
} pagedFolders[] = {
    {MailFolder::notices, 2},    {MailFolder::studio, 3},   {MailFolder::reports, 6},
    {MailFolder::moderator, 10}, {MailFolder::dragons, 43},
};

template <class Value>
bool contains(const std::vector<Value>& values, const Value& value)
{
    return std::ranges::find(values, value) != values.end();
}

template <class Value>
void addOnce(std::vector<Value>& values, const Value& value)
{
    if (!contains(values, value))
        values.push_back(value);
}

// A status other than 1 counts as unclaimed, provided that the mail has a reward at all.
bool hasUnclaimedReward(const MailInfo& mail)
{
    return !mail.rewardId.empty() && mail.rewardStatus != 1;
}

// Saved is tested first, so a saved mail that also has an unclaimed reward is reported as saved.
int reasonToKeep(const MailInfo& mail)
{
    if (mail.save == 1)
        return MailController::keptAsSaved;
    return hasUnclaimedReward(mail) ? MailController::keptForReward : MailController::notKept;
}

// The server numbers the folders one lower than the game does: folders 3 and 5 go out as "2,4".
std::string foldersForServer(const std::vector<int>& folders)
{
    std::vector<std::string> numbers;
    for (const int folder : folders)
        numbers.push_back(std::to_string(folder - 1));
    return joined(numbers, ",");
}
} // namespace

// Ticking

void MailController::addToOpMails(const std::string& uid, int folder)
{
    // A uid takes precedence and the folder is then ignored. Without a uid, a folder below notices
    // is dropped, so such a folder cannot be ticked as a whole.
    if (!uid.empty())
        addOnce(m_opMails, uid);
    else if (folder >= MailFolder::notices)
        addOnce(m_opTypes, folder);
}

void MailController::removeFromOpMails(const std::string& uid, int folder)
{
    if (!uid.empty())
        std::erase(m_opMails, uid);
    else
        std::erase(m_opTypes, folder);
}

void MailController::addFromUidsToOpMail(const std::string& fromUid)
{
    if (!fromUid.empty())
        addOnce(m_opFromUids, fromUid);
}

void MailController::removeFromUidFromOpMails(const std::string& fromUid)
{
    std::erase(m_opFromUids, fromUid);
}

bool MailController::isInOpMails(const std::string& uid, int folder)
{
    // A mail counts as ticked through its folder too, even when its own uid is not in the list.
    return contains(m_opTypes, folder) || contains(m_opMails, uid);
}

void MailController::clearOpMails()
{
    m_opMails.clear();
    m_opFromUids.clear();
    m_opTypes.clear();
}

// The sender is found through the stored mail, so a mail that has already left the store does not
// take its sender off the list. For deletions removeAllOpMails empties that list itself.
void MailController::untick(const std::vector<std::string>& uids, const std::vector<int>& folders)
{
    for (const std::string& uid : uids)
    {
        std::erase(m_opMails, uid);
        if (const MailInfo* mail = storedMail(uid))
            std::erase(m_opFromUids, mail->fromUid);
    }
    for (const int folder : folders)
        std::erase(m_opTypes, folder);
}

// Ticked senders alone do not count: they accompany the mails and are not sent in the batch
// commands.
bool MailController::canOp()
{
    return !m_opMails.empty() || !m_opTypes.empty();
}

// Deleting

void MailController::removeAllOpMails()
{
    // A copy: the lists hear of each room that goes, and may untick it.
    const std::vector<std::string> uids = m_opMails;
    for (const std::string& uid : uids)
        deleteChatRoomById(uid);
    // Asked after the rooms are deleted, since that may have emptied the selection and left
    // nothing to send.
    if (!canOp())
        return;
    (new MailBatchDelCommand(joined(uids, ","), foldersForServer(m_opTypes)))->sendAndRelease();

    // Empties the list of senders even when native mail is off, so that they do not linger into
    // the next selection.
    const std::vector<std::string> partners = std::exchange(m_opFromUids, {});
    if (!ChatServiceGlintbox::enableNativeMail)
        return;
    LOG_HERE("delete mail");
    for (const std::string& fromUid : partners)
        if (const MailInfo* mail = storedMail(fromUid); mail && mail->type != MailType::chatRoom)
            ChatServiceGlintbox::deleteUserMail(fromUid);
}

void MailController::endRemoveAllOpMails(const std::vector<std::string>& uids,
                                         const std::vector<int>& folders, ValueDict* counts)
{
    // Holds the highest reason met so far, from the single mails and then from the server's
    // counts. It decides about the hint below.
    int worst = notKept;
    for (const std::string& uid : uids)
        worst = std::max(worst, updateMailCount(uid));

    // A key is the server's number of a folder: alone for its unread mails, after a prefix for all.
    for (const ValueDict::Entry& entry : *counts)
    {
        // The folder number is the last character of the key. So "3" gives the unread mails of the
        // server's folder 3, and a longer key such as "x3" gives its total.
        const bool isTotal = entry.key.size() > 1;
        const int folder = folderOfServer(wholeOf(entry.key.c_str() + (isTotal ? entry.key.size() - 1 : 0)));
        updateMailCountByType(folder);
        // A value that is not text is taken as 0.
        const int left = dynamic_cast<BoxedText*>(entry.value) ? counts->getInt(entry.key) : 0;
        // The server still holds mails in this folder, so the player gets the same hint as for an
        // unclaimed reward.
        if (left > 0)
            worst = keptForReward;
        if (folder >= MailFolder::notices && folder <= MailFolder::moderator)
        {
            // The members can be assigned through a const object because they refer to the real
            // counters. The server's figure replaces whatever updateMailCount has subtracted
            // before, which is why the uids are handled first.
            const MailCounters counters = MailCounters::ofFolder(folder);
            (isTotal ? counters.total : counters.unread) = left;
        }
    }
    if (worst == keptForReward)
        hint("105507");

    // A paged folder that is now empty here may have more mails on the server, so its first page
    // is fetched again.
    for (const int folder : folders)
        for (const auto& paged : pagedFolders)
            if (paged.folder == folder && getCountByType(folder) == 0)
                reloadMailMore(paged.category, 0, pageSize);
    untick(uids, folders);
    post(mailListChange);
    post(savedMailListChange);
}

// Deletes one mail unless there is a reason to keep it, and returns that reason. A uid that is not
// stored counts as not kept.
int MailController::updateMailCount(const std::string& uid)
{
    const MailInfo* mail = storedMail(uid);
    if (!mail)
        return notKept;
    if (const int reason = reasonToKeep(*mail); reason != notKept)
        return reason;
    // Must come before the mail is taken out of the store, as the counters are worked out from its
    // fields.
    MailCounters::subtract(*mail);
    takeStoredMail(uid);
    return notKept;
}

/** The counters are left to the caller, who has the server's; only the dragons' reports have none there. */
int MailController::updateMailCountByType(int folder)
{
    int worst = notKept;
    if (folder < MailFolder::notices)
        return worst;
    // Besides choosing what to erase, this notes the highest reason for keeping a mail. Empty
    // entries of the map are passed over and stay.
    const auto isDeleted = [&](const auto& entry)
    {
        if (!entry.second || entry.second->tabType != folder)
            return false;
        const int reason = reasonToKeep(*entry.second);
        worst = std::max(worst, reason);
        if (reason == notKept && folder == MailFolder::dragons)
            MailCounters::subtract(*entry.second);
        return reason == notKept;
    };
    std::erase_if(GlobalData::shared()->mailMap, isDeleted);
    return worst;
}

// Claiming

bool MailController::canOpReward()
{
    // The question has a side effect: stored mails with nothing to claim lose their tick. A uid
    // that is not stored keeps its tick.
    const auto hasNothingToClaim = [](const std::string& uid)
    {
        const MailInfo* mail = storedMail(uid);
        return mail && !hasUnclaimedReward(*mail);
    };
    std::erase_if(m_opMails, hasNothingToClaim);
    const auto waitsInFolder = [this](const MailInfo* mail)
    { return contains(m_opTypes, mail->tabType) && mail->rewardStatus == 0; };
    return !m_opMails.empty() || std::ranges::any_of(storedMails(), waitsInFolder);
}

// Returns false, with nothing sent, if nothing is ticked. The ticks stay in place after sending,
// until endRewardAllOpMails removes those it is given.
bool MailController::rewardAllOpMails()
{
    if (!canOp())
        return false;
    for (const std::string& uid : m_opMails)
        updateMaildStatusByUUID(uid);
    for (const int folder : m_opTypes)
        updateMailStatisByType(folder);
    (new MailBatchRewardCommand(joined(m_opMails, ","), foldersForServer(m_opTypes)))->sendAndRelease();
    return true;
}

void MailController::endRewardAllOpMails(const std::vector<std::string>& uids,
                                         const std::vector<int>& folders)
{
    for (const std::string& uid : uids)
    {
        if (MailInfo* mail = storedMail(uid))
        {
            mail->rewardStatus = 1;
            // Posted for mails ticked one by one. Those claimed through their folder are covered
            // by the list changes at the end.
            post(rewardTaken, uid);
        }
    }
    for (MailInfo* mail : storedMails())
        if (contains(folders, mail->tabType) && !mail->rewardId.empty())
            mail->rewardStatus = 1;
    untick(uids, folders);
    post(mailListChange);
    post(savedMailListChange);
}
