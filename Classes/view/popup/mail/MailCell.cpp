/*
 * Draws one row of the mail box and carries out what the player does with it: open, tick or
 * delete. One cell serves single mails, conversations, report lists and whole folders, so nearly
 * every step first asks for the mail's tabType or type. refreshView puts the row together, with
 * refreshStatus deciding between read and unread. showReadPopUp sends a tap on to a folder list, a
 * conversation or a reader, and posts a list change if the mail was unread.
 */
#include "view/popup/mail/MailCell.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/node/Layer.h"
#include "engine/text/SystemLabel.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/mail/MailClearDenseFogPopVew.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/popup/mail/MailPopUpView.h"
#include "view/popup/mail/MailReadPopUpView.h"
#include "view/popup/mail/MailReaders.h"
#include "view/popup/mail/MailSummary.h"
#include "view/popup/mail/MailSystemListPopUp.h"
#include "view/popup/mail/ReportParts.h"

namespace
{
/** Their readers tell the server which of their reports have been read. */
bool isReportList(int type)
{
    return type == MailType::gathering || type == MailType::monsterHunt || type == MailType::resourceHelp ||
           type == MailType::clearedFog;
}
} // namespace

MailCell* MailCell::create(MailInfo* mail, ScrollView* list)
{
    return createWith<MailCell>(&MailCell::init, mail, list);
}

bool MailCell::init(MailInfo* mail, ScrollView* list)
{
    initRow(mail, list);
    m_unreadNumText->enableStroke({0, 255, 255}, 2);
    return true;
}

bool& MailCell::isAnyOpen() const
{
    // The one flag is shared by all cells of this class, and the reference lets the caller change
    // it.
    static bool isOpen = false;
    return isOpen;
}

bool MailCell::isFolder() const
{
    // Relies on the order of the MailFolder values. Persons must lie outside this range, because
    // showReadPopUp asks for folders first and would otherwise open no conversation.
    return m_mailInfo->tabType >= MailFolder::notices && m_mailInfo->tabType <= MailFolder::dragons;
}

std::string MailCell::key() const
{
    // isTicked and tick must use the same key, or a ticked room would not be found again.
    return m_mailInfo->type == MailType::chatRoom ? m_mailInfo->chatRoomId : m_mailInfo->uid;
}

// What it shows

std::string MailCell::sender() const
{
    const MailInfo& mail = *m_mailInfo;
    // These types show a fixed text instead of the sender's name.
    switch (mail.type)
    {
    case MailType::allianceInvitation:
        return localText("103738");
    case MailType::allianceKickOut:
        return localText("103783");
    case MailType::applicationRefused:
        return localText("115464");
    case MailType::clearedFog:
        return localText("10005036");
    }
    std::string name = mail.fromName;
    // Help with resources shows the plain name even when the alliance is known. A chat room's name
    // is cut to 20 only if the mail names no alliance.
    if (mail.type != MailType::resourceHelp && !mail.alliance.empty())
        name = nameWithAlliance(mail.alliance, name);
    else if (mail.type == MailType::chatRoom)
        name = cutName(name, 20);
    return MailType::isModerator(mail.type) ? "[MOD]" + name : name;
}

void MailCell::refreshView()
{
    // Indexed by the distance from MailFolder::notices, so the order must follow that enum and
    // each folder up to dragons needs an entry.
    constexpr const char* folderNames[] = {"105569", "103731", "105519", "132000", "180075"};
    std::string name = sender();
    showRewardMark();
    refreshStatus();
    // The last name set wins: the summary's text replaces the sender, and a folder's title
    // replaces both.
    if (const std::string told =
            showMailSummary(m_rewardNode1, m_mailInfo, m_rewardText1->getColor(), MailPlace::box);
        !told.empty())
        name = told;
    showMailPicture(m_picNode, m_mailInfo, MailPlace::box);
    if (isFolder())
        name = localText(folderNames[m_mailInfo->tabType - MailFolder::notices]);
    showTick();
    showSender(name);
}

/** What gathers several mails is unread as long as one of them is. */
int MailCell::unreadCount()
{
    MailInfo& mail = *m_mailInfo;
    const MailCountObj& count = GlobalData::shared()->mailCount;
    // The folders named here only report their count, whereas conversations and report lists also
    // have their status rewritten from it: three unread reports set the status to 0, none sets it
    // to 1.
    switch (mail.tabType)
    {
    case MailFolder::notices:
        return count.saveR;
    case MailFolder::studio:
        return count.studioR;
    case MailFolder::reports:
        return count.fightR;
    case MailFolder::moderator:
        return count.modR;
    case MailFolder::persons:
        mail.status = mail.unreadDialogNum < 1 ? 1 : 0;
        return mail.unreadDialogNum;
    }
    const auto* list = dynamic_cast<MailListInfo*>(&mail);
    // A single mail has no count, and its own status tells whether it has been read.
    if (!list)
        return 0;
    mail.status = list->listUnreadNum < 1 ? 1 : 0;
    return list->listUnreadNum;
}

void MailCell::refreshStatus()
{
    // Must run before status is read below, since unreadCount may change it.
    const int unread = unreadCount();
    const bool isUnread = unread > 0 || m_mailInfo->status == 0;
    m_unreadNumText->setVisible(unread > 0);
    // 99 is still shown as a number, 100 becomes "99+".
    m_unreadNumText->setString(unread > 99 ? "99+" : std::to_string(unread));
    m_unReadBg->setVisible(isUnread);
    m_readBg->setVisible(!isUnread);
    m_mailRwardIcon->setVisible(m_mailInfo->rewardStatus == 0 && m_mailInfo->tabType != MailFolder::notices &&
                                m_mailInfo->tabType != MailFolder::studio);
}

// What it does

bool MailCell::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    // Taps count only while the mail box is the current popup, so a row beneath another popup does
    // not react.
    return dynamic_cast<MailPopUpView*>(PopupViewController::getInstance()->getCurrentPopupView()) &&
           MailRow::ccTouchBegan(touch, event);
}

void MailCell::showReadPopUp()
{
    const CCSafeObject<MailInfo> mail = m_mailInfo;
    // Noted before opening, because read sets the status to 1 and the change would go unnoticed.
    const bool wasUnread = mail->status == 0;
    if (isFolder())
        openReader(MailSystemListPopUp::create(mail->tabType));
    else if (mail->tabType == MailFolder::persons)
        openConversation();
    else
        read();
    if (wasUnread)
        post(MailController::mailListChange);
}

void MailCell::read()
{
    const CCSafeObject<MailInfo> mail = m_mailInfo;
    // The controller gets the mail while it still has its old status; only then is it marked as
    // read.
    MailController::getInstance()->updateMailStatusByInfo(mail);
    mail->status = 1;
    // For a report list this works out the status again, so a list with two unread reports goes
    // back to 0 although it was just set to 1.
    refreshView();
    auto* fog = dynamic_cast<MailClearDenseCellFogInfo*>(mail.getObject());
    openReader(fog ? MailClearDenseFogPopVew::create(fog) : createSystemReader(mail));
}

void MailCell::openConversation()
{
    const bool isRoom = m_mailInfo->type == MailType::chatRoom;
    // The room's details are handed over before its window is shown. Other conversations use
    // openInWindow, and without the window both kinds end in MailDialogView.
    if (usesWindow() && isRoom)
    {
        ChatServiceGlintbox::setMailInfo(m_mailInfo->chatRoomId, m_mailInfo->uid, m_mailInfo->fromName,
                                         m_mailInfo->type);
        showWindow(WindowChannel::chatRoom);
        return;
    }
    if (usesWindow())
    {
        openInWindow(false);
        return;
    }
    // Only rooms ask for their message record before the panel opens.
    if (isRoom)
        MailController::getInstance()->getChatRoomMsgRecord(false, m_mailInfo->chatRoomId);
    openPanel(MailDialogView::create(m_mailInfo));
}

bool MailCell::isTicked() const
{
    return MailController::getInstance()->isInOpMails(key(), m_mailInfo->tabType);
}

void MailCell::tick(bool isTicked)
{
    MailController* mails = MailController::getInstance();
    const int folder = m_mailInfo->tabType;
    const bool isWhole = isFolder();
    // A folder is added by its number and a single mail by its key with folder 0, so the two kinds
    // of entry stay apart.
    if (isTicked)
        mails->addToOpMails(isWhole ? "" : key(), isWhole ? folder : 0);
    else
    {
        mails->removeFromOpMails(key(), 0);
        mails->removeFromOpMails("", folder); // "all" ticks every folder as a whole
    }
    // Conversations are also recorded by the sender's uid, and both records have to change
    // together.
    if (folder != MailFolder::persons)
        return;
    if (isTicked)
        mails->addFromUidsToOpMail(m_mailInfo->fromUid);
    else
        mails->removeFromUidFromOpMails(m_mailInfo->fromUid);
}

void MailCell::deleteMail(int index)
{
    // Holds the mail for the whole call, since removing it may make the box let go of it.
    const CCSafeObject<MailInfo> mail = m_mailInfo;
    MailController* mails = MailController::getInstance();
    // Rooms are tested before the persons folder, because a room kept there would otherwise be
    // removed as a dialog with one sender.
    if (mail->type == MailType::chatRoom)
        mails->removeChatRoomDialog(mail->chatRoomId, index);
    else if (mail->tabType == MailFolder::persons)
        mails->removeDialogMail(mail->fromUid, mail->uid, index);
    else if (isReportList(mail->type))
        mails->removeResourceMail(mail->uid, index);
    else
        mails->removeMail(mail->uid, std::to_string(mail->type), index);
}
