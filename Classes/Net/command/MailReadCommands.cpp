/*
 * Fetches mail contents, list pages, older messages, translations and battle reports, and merges
 * them into the mails that are already stored. A reply's entries are matched to a stored mail by
 * uid or by report type and handed to the MailController, which does the filling in. Callbacks and
 * list notices come after that, so whoever hears them finds the stored data up to date. Older
 * messages can go to the native chat window instead of the stored thread.
 */
#include "Net/command/MailReadCommands.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/MailController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ChatMailInfo.h"
#include "model/DenseFogInfo.h"
#include "model/MailDialogInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "scene/battle/BattleManager.h"

namespace
{
// Picks the controller's method by the type of the stored mail, not by anything in the entry. A
// type without a case of its own is treated as plain text.
void fillContent(MailInfo& mail, const std::string& uid, ValueDict* entry)
{
    MailController* mails = MailController::getInstance();
    switch (mail.type)
    {
    case MailType::received:
    case MailType::toAlliance:
        return mails->refreshMailDialogContent(uid, entry);
    case MailType::battleReport:
    case MailType::gathering:
        return mails->refreshMailContent(uid, entry);
    case MailType::generalTraining:
        return mails->refreshGeneralTrainConten(uid, entry);
    case MailType::scoutReport:
        return mails->refreshDetectContent(uid, entry);
    case MailType::occupation:
        return mails->refreshOcupyContnet(uid, entry);
    case MailType::monsterResearch:
        return mails->refreshDiGongContnet(uid, entry);
    case MailType::exploration:
        return mails->refreshExploreContnet(uid, entry);
    case MailType::allianceInvitation:
        return mails->refreshAllianceInviteContnet(uid, entry);
    case MailType::monsterHunt:
    case MailType::resourceHelp:
        return; // their reports came with the list
    case MailType::allianceApplication:
        return mails->refreshAllianceApplyContnet(uid, entry);
    case MailType::teleportInvitation:
        return mails->refreshInviteTeleportContent(uid, entry);
    case MailType::allianceKickOut:
        return mails->refreshAllianceKickOutContent(uid, entry);
    case MailType::worldBoss:
        // This report needs two steps: its own data from the whole entry, then the text from
        // "contents".
        mails->refreshWorldBossConten(uid, entry);
        return mails->refreshMailContent(uid, entry->getText("contents"));
    case MailType::applicationRefused:
        return mails->refreshRefuseAllApplyContent(uid, entry);
    case MailType::heldZone:
        return mails->refreshHoldZone(uid, entry);
    case MailType::dragonAction:
        return mails->refreshDragonAction(uid, entry);
    default:
        mails->refreshMailContent(uid, entry->getText("contents"));
        // Plain mails also bring their "like" state, which is read straight into the stored mail.
        entry->read("like", mail.like);
    }
}

void fillContents(const ValueArray* entries)
{
    for (ValueDict* entry : recordsOf(entries))
    {
        const std::string uid = entry->getText("u");
        // An entry whose mail isn't stored is skipped, and the rest of the reply is still used.
        if (MailInfo* mail = storedMail(uid))
        {
            mail->isReadContent = true;
            fillContent(*mail, uid, entry);
        }
    }
}

/** The kind of the reports that a category pages, or -1. */
int reportTypeOf(int category)
{
    // Categories and mail types are separate numberings, so they need this table. For `wholeBox`,
    // 1000, the result is -1: such a page has no common report to collect its entries.
    switch (category)
    {
    case MailReadBatchCommand::gatheringReports:
        return MailType::gathering;
    case MailReadBatchCommand::monsterReports:
        return MailType::monsterHunt;
    case MailReadBatchCommand::resourceHelpReports:
        return MailType::resourceHelp;
    case MailReadBatchCommand::fogReports:
        return MailType::clearedFog;
    default:
        return -1;
    }
}

void postListsChanged()
{
    post(MailController::savedMailListChange);
    post(MailController::mailListChange);
}
} // namespace

// Contents

MailReadCommand::MailReadCommand(const std::string& uids, const std::string& types) : CommandBase("mail.read")
{
    putParam("uid", uids);
    putParam("type", types);
}

void MailReadCommand::setFromChat()
{
    m_fromChat = true;
    once(); // it opens the report
}

void MailReadCommand::take(ValueDict* params)
{
    // A report from the chat changes no stored mail and posts no list notices.
    if (m_fromChat)
        return;
    // The contents go in first, as the callback and the listeners may read them from the stored
    // mails.
    fillContents(params->getArray("result"));
    callSuccess(NetResult::createWithSuccess(params));
    postListsChanged();
    post(MailController::mailContentRead);
}

MailReadStatusCommand::MailReadStatusCommand(const std::string& uid, int type)
    : CommandBase("mail.read.status", silent)
{
    putParam("uid", uid);
    putParam("type", type);
}

// A page of a list

MailReadBatchCommand::MailReadBatchCommand(int category, int num, int offset)
    : CommandBase("mread.batch"), m_category(category)
{
    // With 20 mails held and 10 more wanted, `num` is 20 and `offset` is 10.
    putParam("num", num);
    putParam("offset", offset);
    putParam("type", category);
}

void MailReadBatchCommand::takeAnswer(ValueDict* params)
{
    const std::vector<ValueDict*> entries = params->records("result");
    const int reportType = reportTypeOf(m_category);
    // Looked up once for the whole page. In the report categories, all matching entries are added
    // to this one stored mail; otherwise it is null and `addEntry` doesn't use it.
    const CCSafeObject<MailInfo> list = reportType < 0 ? nullptr : storedMailOfType(reportType);
    for (ValueDict* entry : entries)
        addEntry(entry, list);
    // The notice carries the number of entries received. An empty page posts nothing.
    if (!entries.empty())
        post(MailController::mailListAdd, static_cast<int>(entries.size()));
}

void MailReadBatchCommand::addEntry(ValueDict* entry, MailInfo* list) const
{
    MailController* mails = MailController::getInstance();
    const int type = entry->getInt("type");
    // Category and type must both match before an entry joins the collected report. In category 5,
    // for example, an entry that isn't of type `gathering` becomes a mail of its own through the
    // last branch. The casts give null if there is no list or it is of another class.
    if (m_category == resourceHelpReports && type == MailType::resourceHelp)
        mails->addOneResourceHelpToMail(entry, dynamic_cast<MailResourceHelpCellInfo*>(list));
    else if (m_category == gatheringReports && type == MailType::gathering)
        mails->addOneResourceToMail(entry, dynamic_cast<MailResourceCellInfo*>(list));
    else if (m_category == monsterReports && type == MailType::monsterHunt)
        mails->addOneMonsterToMail(entry, dynamic_cast<MailMonsterCellInfo*>(list));
    else if (m_category == fogReports && type == MailType::clearedFog)
        mails->addOneDenseToMail(entry, dynamic_cast<MailClearDenseCellFogInfo*>(list));
    else
        mails->addMail(entry, true, true, MailController::noDelay);
}

// Conversations

MailDialogReadBatchCommand::MailDialogReadBatchCommand(const std::string& partnerUid,
                                                       const std::string& threadUid, int num, int offset)
    : CommandBase("mread.chat"), m_threadUid(threadUid)
{
    constexpr int moderatorMessages = 9;
    // The parameter is left out for ordinary conversations. `take` later checks whether it was
    // sent to tell which kind of conversation to look for.
    if (isStoredModeratorMail(threadUid))
        putParam("type", moderatorMessages);
    putParam("num", num);
    putParam("offset", offset);
    putParam("fromUser", partnerUid);
}

void MailDialogReadBatchCommand::take(ValueDict* params)
{
    // The thread is looked up when the answer comes, not kept from the request, since the stored
    // mails can change in between.
    CCSafeObject<MailInfo> thread = storedMail(m_threadUid);
    const std::string partnerUid = getData()->getText("fromUser");
    // A conversation without a thread uid goes by its partner's uid, so equal uids mean that it
    // had no thread when the page was asked for. The second search goes by partner and kind
    // instead.
    if (!thread && m_threadUid == partnerUid) // its first message has named it meanwhile
        thread = storedConversation(partnerUid, getData()->has("type"));
    // Without a thread there is nothing to add the messages to, and the page is dropped.
    if (!thread)
        return;
    const ValueArray* page = params->getArray("result");
    if (!page)
        LOG_INFO("MailDialogReadBatchCommand array==NULL");
    else if (page->count() < MailController::pageSize)
        ChatServiceGlintbox::postChannelNoMoreData(WindowChannel::chatRoom, true);
    if (!page || page->count() == 0)
    {
        ChatServiceGlintbox::postNoMoreMessage(WindowChannel::chatRoom);
        return;
    }

    MailController* mails = MailController::getInstance();
    const std::vector<ValueDict*> entries = recordsOf(page);
    ValueArray* forWindow = ValueArray::create();
    for (ValueDict* entry : entries)
    {
        // Messages go one of two ways: converted for the open native window, or into the stored
        // thread. `forWindow` therefore stays empty unless both flags are set.
        if (ChatServiceGlintbox::isChatShowing && ChatServiceGlintbox::enableNativeMail)
        {
            MailDialogInfo* dialog = parsed<MailDialogInfo>(entry);
            forWindow->add(ChatMailInfo::create(thread, dialog, false, WindowChannel::persons));
        }
        else
            mails->addOneDialogToMail(thread, entry, false);
    }
    // The native window is told directly and needs the partner's uid and name from the thread. The
    // game's own views get a notice with the number of messages.
    if (ChatServiceGlintbox::enableNativeMail)
    {
        LOG_INFO("ChatServiceGlintbox::m_curSendMailIndex %d", ChatServiceGlintbox::m_curSendMailIndex);
        mails->notifyMailMsgToAndroid(forWindow, thread->fromUid, thread->fromName, false);
    }
    else
        post(MailController::mailListAdd, static_cast<int>(entries.size()));
    if (!ChatServiceGlintbox::isChatShowing)
        post(MailController::mailListChange);
}

MailThreadCommand::MailThreadCommand(const std::string& key, const std::string& partnerUid, int type,
                                     const std::string& threadUid)
    : CommandBase(key, silent)
{
    // A conversation is named by its partner, a list of reports by its type. The one that doesn't
    // apply isn't sent.
    if (type == conversation)
        putParam("fromUser", partnerUid);
    else
        putParam("type", type);
    if (isStoredModeratorMail(threadUid))
        putParam("mod", 1);
}

MailDialogReadCommand::MailDialogReadCommand(const std::string& partnerUid, int type,
                                             const std::string& threadUid, bool isModerator)
    : MailThreadCommand("chatMail.read", partnerUid, type, threadUid)
{
    // The base class sets this by looking at the stored thread. The caller's flag also covers a
    // thread that isn't stored as a moderator's.
    if (isModerator)
        putParam("mod", 1);
}

MailDialogTranslateCommand::MailDialogTranslateCommand(const std::string& messageUids,
                                                       const std::string& threadUids)
    : CommandBase("mail.translate", silent), m_threadUids(threadUids)
{
    // The thread uids aren't sent. They are kept for `take`, where the controller gets them along
    // with the translations.
    putParam("uids", messageUids);
}

void MailDialogTranslateCommand::take(ValueDict* params)
{
    MailController::getInstance()->backInitTranslateMails(params->getArray("result"), m_threadUids);
    callSuccess(NetResult::createWithSuccess(params));
    postListsChanged();
}

// The course of a battle

MailFightReportCommand::MailFightReportCommand(const std::string& reportUid)
    : CommandBase("fight.report",
                  {.error = textDialog, .failure = withError, .success = withParams, .needsParams = true})
{
    putParam("reportUid", reportUid);
}

void MailFightReportCommand::take(ValueDict* params)
{
    // The callback's result carries no data: the course of the battle is left in the
    // BattleManager, which has to be filled before the callback runs.
    BattleManager::shared()->parseBattleReport(params);
    callSuccess(NetResult::createWithSuccess());
}
