/*
 * Takes mails into the store, counts, sorts and removes them, marks them as read and sends the
 * commands that go with these steps. A record becomes an object in createMail, passes through
 * storeTold and then either raises the counters or, if its content came along, has that content
 * read by its type. The store and the counters are shared with the rest of the game, so a step
 * that changes a mail's status or removes it for good has to keep the counters in line. Adding and
 * removing post their notices after the store has changed, so listeners find the new state.
 */
#include "controller/MailController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/command/MailSendCommands.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailCounters.h"
#include "model/MailDialogInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <algorithm>

namespace
{
// The saved flag is asked first and outweighs the folder: a mail of the persons folder with save 1
// lands in savedBox (2), not in personBox (0).
int boxOf(const MailInfo& mail)
{
    if (mail.save != 0)
        return MailController::savedBox;
    return mail.tabType == MailFolder::persons ? MailController::personBox : MailController::systemBox;
}

// One mail can count for two folders. A report that is no notice counts for its own folder by
// tabType and for the system folder by the last line. A notice leaves before that line, so it
// counts for the system folder only if that is its own tabType.
bool countsFor(const MailInfo& mail, int folder)
{
    if (mail.tabType == folder)
        return true;
    if (MailType::isNotice(mail.type))
        return folder == MailFolder::notices;
    return folder == MailFolder::system && mail.tabType != MailFolder::persons;
}
} // namespace

MailController::MailController() = default;
MailController::~MailController() = default;

MailController* MailController::getInstance()
{
    // Created at the first call and kept from then on. purgeData empties this object instead of
    // replacing it, so a pointer that a caller has kept still leads to the current controller.
    static auto* instance = new MailController();
    return instance;
}

void MailController::purgeData()
{
    MailController* mails = getInstance();
    mails->clearOpMails();
    mails->delState = false;
    mails->setChatRoomInfo("", "", "");
    // This array and the dictionary below are replaced by new ones, while the members and the
    // batches further down are emptied in place, which anyone who shares those containers will
    // see.
    mails->setChatRoomIdArray(ValueArray::create());
    mails->setTempChatRoomMsgDic(ValueDict::create());
    mails->allianceMembers->clear();
    mails->setIsSearchUser(false);
    mails->setNewMailUnreadNum(0);
    mails->setOldOpenMailInfo(nullptr);
    mails->mailMsgBatches->clear();
    mails->mailDataBatches->clear();
    mails->m_translateQueue->clear();
    mails->m_translatingDialog = nullptr;
    mails->m_translateRequest = nullptr;
}

MailInfo* MailController::getOldOpenMailInfo()
{
    return m_oldOpenMailInfo;
}

void MailController::setOldOpenMailInfo(MailInfo* thread)
{
    m_oldOpenMailInfo = thread;
}

// Adding

MailInfo* MailController::createMail(ValueDict* mail)
{
    // The class has to be settled here, since the type-specific fields belong to the object that
    // is created. A type without a case becomes a plain MailInfo.
    switch (mail->getInt("type"))
    {
    case MailType::gathering:
        return createResourceCellInfo(mail);
    case MailType::resourceHelp:
        return parsed<MailResourceHelpCellInfo>(mail);
    case MailType::monsterHunt:
        return parsed<MailMonsterCellInfo>(mail);
    case MailType::clearedFog:
        return parsed<MailClearDenseCellFogInfo>(mail);
    default:
        return parsed<MailInfo>(mail);
    }
}

void MailController::addMailToList(ValueDict* data, bool isReadContent)
{
    MailInfo* mail = createMail(data);
    mail->isReadContent = isReadContent;
    // From here on the object that storeTold returns is the one to use, not the one just parsed.
    mail = storeTold(mail);
    if (!isReadContent)
    {
        // A conversation is counted by its messages.
        if (mail->status == 0 && mail->tabType != MailFolder::persons)
        {
            // Unread and total rise together, and just for a mail that arrives unread: with status
            // 0 in the system folder both go up by 1, with status 1 neither moves.
            MailCounters::addUnread(*mail, 1);
            ++MailCounters::of(*mail).total;
        }
        return;
    }

    ValueDict* detail = data->dict("detail");
    switch (mail->type)
    {
    case MailType::battleReport:
        return refreshMailContent(mail->uid, detail);
    case MailType::gathering:
    case MailType::monsterHunt:
    case MailType::resourceHelp:
        return; // their reports came with the list
    default:
        // A world boss is not finished by this call. The table in refreshNoticeContent has no row
        // for it, so the next condition goes on to read its text as well.
        if (mail->type == MailType::worldBoss)
            refreshWorldBossConten(mail->uid, detail);
        // The call does the work and also tells whether the type had an operation of its own. The
        // plain text is the fallback for the other types, except in the persons folder.
        if (!refreshNoticeContent(mail->type, mail->uid, detail) && mail->tabType != MailFolder::persons)
            refreshMailContent(mail->uid, detail->getText("contents"));
    }
}

void MailController::addMail(ValueDict* mail, bool isReadContent, bool notify, float delay)
{
    addMailToList(mail, isReadContent);
    if (isReadContent || !notify)
        return;
    post(mailListChange, BoxedFloat::create(delay));
    post(savedMailListChange);
}

void MailController::addMails(ValueArray* mails, bool isReadContent)
{
    // The notices wait until the whole batch is in, so a page of 20 mails makes the lists refresh
    // once and not 20 times.
    for (ValueDict* mail : recordsOf(mails))
        addMailToList(mail, isReadContent);
    post(mailListChange);
    post(savedMailListChange);
    post(conversationChange);
}

void MailController::updateMailList()
{
    LOG_HERE("updateMailList");
    if (getIsNewMailListEnable())
        return;
    // The local holder keeps the conversation alive through exitMailDialog and through the
    // clearing of the member, which may have been the last other reference to it.
    if (const CCSafeObject<MailInfo> thread = getOldOpenMailInfo())
    {
        exitMailDialog(thread);
        setOldOpenMailInfo(nullptr);
    }
    post(mailListChange);
    post(conversationChange);
}

// Counting and sorting

bool MailController::isMailFull(int box)
{
    // A box number outside 0 to 2 is reported as full. The test also guards mailBoxLimits, which
    // is indexed with the same number below.
    if (box < personBox || box > savedBox)
        return true;
    const auto isInBox = [box](const MailInfo* mail) { return boxOf(*mail) == box; };
    // Reaching the limit already counts as full: with a limit of 100, 99 mails leave room and 100
    // don't.
    return std::ranges::count_if(storedMails(), isInBox) >= GlobalData::shared()->mailBoxLimits[box];
}

int MailController::getCountByType(int folder)
{
    // The store is walked at each call, and as a mail may count for two folders, the results of
    // several folders can add up to more than the mails held.
    const auto isInFolder = [folder](const MailInfo* mail) { return countsFor(*mail, folder); };
    return static_cast<int>(std::ranges::count_if(storedMails(), isInFolder));
}

int MailController::getMailTabTypeByInfo(const MailInfo* mail)
{
    // The order of these tests decides. The studio folder is taken from the mail itself, and the
    // rest follows from the type. Notices are asked before the comparison with received, so a
    // notice with a low type number doesn't end up among the persons.
    if (mail->tabType == MailFolder::studio)
        return MailFolder::studio;
    if (MailType::isNotice(mail->type))
        return MailFolder::notices;
    if (mail->type <= MailType::received)
        return MailFolder::persons;
    return mail->type == MailType::moderatorReceived ? MailFolder::reports : MailFolder::system;
}

ValueArray* MailController::getSortMailByTime(ValueArray* uids)
{
    struct Row
    {
        int time;
        // Holds a reference to the text, because clearing the array below drops the array's own
        // before the uids are added again.
        CCSafeObject<RefObject> uid;
    };
    std::vector<Row> rows;
    for (int i = 0; i < uids->count(); ++i)
    {
        const MailInfo* mail = storedMail(uids->getText(i));
        // A uid without a stored mail is kept with time 0 and so sinks to the end: a at 100, b at
        // 300 and an unknown c come out as b, a, c.
        rows.push_back({mail ? mail->createTime : 0, uids->get(i)});
    }
    // A stable sort leaves mails of the same time in the order in which the caller gave them.
    std::ranges::stable_sort(rows, std::greater(), &Row::time);
    uids->clear();
    for (const Row& row : rows)
        uids->add(row.uid);
    return uids;
}

void MailController::showMailWarning()
{
    constexpr int nearlyFull = 300;
    constexpr int full = 500;
    const int total = GlobalData::shared()->mailCount.total;
    // Below 300 nothing is shown, from 300 to 499 the first text, from 500 on the other. The flag
    // is set by whichever comes first, so a player told at 300 is not told again at 500 in the
    // same run.
    if (m_warningShown || total < nearlyFull)
        return;
    m_warningShown = true;
    YesNoDialog::showYesDialog(localText(total >= full ? "105725" : "105724"));
}

// Removing

void MailController::removeMail(const std::string& uids)
{
    if (uids.empty())
        return;
    for (const std::string& uid : CCCommonUtils::splitString(uids, ","))
    {
        // A saved mail just loses its flag here and stays in the store. A second removal of the
        // same uid then takes it out.
        if (MailInfo* mail = storedMail(uid); mail && mail->save != 0)
            mail->save = 0;
        else
            takeStoredMail(uid);
    }
    post(mailListChange);
    post(savedMailListChange);
}

void MailController::removeMail(const std::string& uids, const std::string& /*types*/, int index)
{
    const std::string request = uids; // it may be the uid of a mail that goes
    int heldInFolder = 0;
    bool hasRemoved = false;
    for (const std::string& uid : CCCommonUtils::splitString(uids, ","))
    {
        // The reference must outlast takeStoredMail, since the type, the room id and the uid are
        // still read after the mail has left the store.
        const CCSafeObject<MailInfo> mail = storedMail(uid);
        if (!mail)
            continue;
        // Counted before the first mail goes, in the folder of the first uid that is found. If 20
        // are held and two are removed, the server is told 20, not 18.
        if (!hasRemoved)
            heldInFolder = getCountByType(MailCounters::folderOf(*mail));
        hasRemoved = true;
        MailCounters::subtract(*mail);
        takeStoredMail(uid);
        if (mail->type == MailType::chatRoom)
            ChatServiceGlintbox::deleteChatRoom(mail->chatRoomId);
        else if (mail->tabType > MailFolder::persons)
        {
            LOG_INFO("deleteMail uid:%s", mail->uid.c_str());
            ChatServiceGlintbox::deleteMail(mail->uid, WindowChannel::systemMail, mail->type);
        }
    }
    // If none of the uids was stored, neither the server nor the lists hear of it. Otherwise the
    // request carries the whole list of uids, including those not found here.
    if (!hasRemoved)
        return;
    removeMailFromServer(request, heldInFolder);
    post(mailListDelete, index);
}

// Marking as read

void MailController::updateMailStatusByInfo(MailInfo* mail)
{
    // Makes a repeated call harmless: the server is told and the unread count lowered once, and a
    // mail for which isReadWhole holds is left alone.
    if (mail->status != 0 || MailCounters::isReadWhole(*mail))
        return;
    notyfyReadMail(mail->uid, mail->type);
    MailCounters::addUnread(*mail, -1);
    mail->status = 1;
}

void MailController::updateMaildStatusByUUID(const std::string& uid)
{
    if (MailInfo* mail = storedMail(uid))
        updateMailStatusByInfo(mail);
}

void MailController::updateMailStatisByType(int folder)
{
    for (MailInfo* mail : storedMails())
    {
        // Goes by tabType alone, unlike getCountByType. A notice whose tabType is the system
        // folder is marked along with that folder, not with the notices.
        if (mail->tabType != folder || mail->status != 0 || MailCounters::isReadWhole(*mail))
            continue;
        notyfyReadMail(mail->uid, mail->type);
        mail->status = 1;
        --MailCounters::ofFolder(folder).unread;
        // Announcements have a second count of their own, which must fall together with that of
        // the folder.
        if (mail->type == MailType::announcement)
            --GlobalData::shared()->mailCount.upR;
    }
}

// Requests

void MailController::readMailFromServer(const std::string& uids, const std::string& types)
{
    (new MailReadCommand(uids, types))->sendAndRelease();
}

void MailController::reloadMailMore(int category, int num, int offset)
{
    (new MailReadBatchCommand(category, num, offset))->sendAndRelease();
}

void MailController::notyfyReadMail(const std::string& uid, int type)
{
    (new MailReadStatusCommand(uid, type))->sendAndRelease();
}

void MailController::notyfyReadChatMail(const std::string& fromUser, bool isModerator)
{
    (new MailDialogReadCommand(fromUser, MailThreadCommand::conversation, "", isModerator))->sendAndRelease();
}

void MailController::removeMailFromServer(const std::string& uids, int num)
{
    (new MailDeleteCommand(uids, num))->sendAndRelease();
}

void MailController::removeAllMailFromServer()
{
    (new MailDeleteAllCommand)->sendAndRelease();
}

bool MailController::sendMail(const std::string& toName, const std::string& title,
                              const std::string& contents, const std::string& allianceId,
                              const std::string& mailUid, bool getUnread, int type,
                              const std::string& thanksUid, bool flag)
{
    // Fills in an empty send time and an empty target. The two methods order their arguments
    // differently and nearly all are strings, so a swapped pair would still compile.
    return sendMailToServer(toName, title, contents, "", allianceId, mailUid, getUnread, type, "", thanksUid,
                            flag);
}

bool MailController::sendMailToServer(const std::string& toName, const std::string& title,
                                      const std::string& contents, const std::string& sendLocalTime,
                                      const std::string& allianceId, const std::string& mailUid,
                                      bool getUnread, int type, const std::string& targetUid,
                                      const std::string& thanksUid, bool flag)
{
    // Title and text are private, and stay out of the log.
    LOG_INFO("toName:%s,allianceId:%s,mailUid:%s,isFlag:%d,type:%d,sendLocalTime:%s,targetUid:%s",
             toName.c_str(), allianceId.c_str(), mailUid.c_str(), flag, type, sendLocalTime.c_str(),
             targetUid.c_str());
    // Tested before the command exists, so false means that nothing was sent. True means that the
    // command went out, not that the server accepted it.
    if (!MailSendCommand::isComplete(toName, contents))
        return false;
    auto* command = new MailSendCommand(toName, title, contents, allianceId, mailUid, getUnread, type,
                                        thanksUid, flag, sendLocalTime, targetUid);
    // Gives up this method's reference, so the command must not be touched afterwards.
    command->sendAndRelease();
    return true;
}
