/*
 * Shows one mail as a row of its folder's list and answers to taps, slides, ticks and deletion.
 * refreshView fills the row from m_mailInfo and runs again after whatever changes the mail here,
 * such as reading it or no longer keeping it. A tap marks the mail as read and then opens a
 * reader, or the thread for a moderator's mail. Ticks live in MailController under the mail's uid,
 * not in the row. The rows share one flag that tells whether one of them is slid open.
 */
#include "view/popup/mail/MailSystemCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/control/ScrollView.h"
#include "engine/node/Layer.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/mail/HoldZoneMail.h"
#include "view/popup/mail/MailDragonActionListView.h"
#include "view/popup/mail/MailReaders.h"
#include "view/popup/mail/MailSummary.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/TimeAgo.h"

#include <algorithm>
#include <cmath>

namespace
{
// Two types have readers of their own here; the others go on to createReaderOfOtherFolder.
PopupBaseView* createReader(MailInfo* mail)
{
    switch (mail->type)
    {
    case MailType::heldZone:
        return HoldZoneMail::create(mail);
    case MailType::dragonAction:
        return MailDragonActionListView::create(mail);
    default:
        return createReaderOfOtherFolder(mail);
    }
}
} // namespace

MailSystemCell* MailSystemCell::create(MailInfo* mail, ScrollView* list)
{
    return createWith<MailSystemCell>(&MailSystemCell::initRow, mail, list);
}

// The static local makes one flag for the whole class, and the reference lets callers set it as
// well as read it. ccTouchMoved relies on it to keep a second row shut while one is open.
bool& MailSystemCell::isAnyOpen() const
{
    static bool isOpen = false;
    return isOpen;
}

bool MailSystemCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailRow::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_removeSaveBtn);
}

ControlHandler MailSystemCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRemoveSaveClick", &MailSystemCell::onRemoveSaveClick);
}

// What it shows

std::string MailSystemCell::age() const
{
    // Below two days the age is relative, from there on a date: 172799 seconds still go to
    // timeAgo, 172800 give month and day.
    constexpr int day = 24 * 60 * 60;
    const int seconds = secondsSince(m_mailInfo->createTime);
    if (seconds >= 2 * day)
        return CCCommonUtils::timeStampToMD(m_mailInfo->createTime);
    return timeAgo(seconds);
}

void MailSystemCell::refreshView()
{
    m_timeText->setVisible(true);
    m_timeText->setString(age());
    m_mailRwardIcon->setPositionX(m_timeText->getPositionX() - 20);
    showRewardMark();
    refreshStatus();
    std::string name =
        showMailSummary(m_rewardNode1, m_mailInfo, m_rewardText1->getColor(), MailPlace::folder);
    showMailPicture(m_picNode, m_mailInfo, MailPlace::folder);
    if (name.empty())
        name = m_mailInfo->fromName;
    showTick();
    showSender(name);
}

void MailSystemCell::refreshStatus()
{
    // A moderator's row stands for a dialog, so its status is derived from the unread messages on
    // each refresh: 0 unread gives 1 (read), 3 unread give 0. The lines below and the sorting of
    // the list go by this value.
    if (m_mailInfo->tabType == MailFolder::moderator)
        m_mailInfo->status = m_mailInfo->unreadDialogNum < 1 ? 1 : 0;
    m_readBg->setVisible(false);
    m_unReadBg->setVisible(false);
    m_unreadNumText->setVisible(false);
    m_unreadNumBG->setVisible(m_mailInfo->status == 0);
    m_unreadNumBG->setScale(byScreen(1, 2));
}

// What it does

void MailSystemCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float straight = 20;
    // While another row is open, this one doesn't move.
    if (!m_isOpen && isAnyOpen())
        return;
    const Point way = touch->getLocation() - m_touchStartPoint;
    const bool isSlide = std::abs(way.y) < std::abs(way.x) && !m_list->isTouchMoved();
    // Once the finger goes sideways, the list must not scroll along with it. A drag that the list
    // has already taken as scrolling doesn't count as a slide.
    if (isSlide)
        m_list->setTouchEnabled(false);
    if (!isSlide || std::abs(way.y) > straight)
    {
        m_touchLayer->setVisible(false);
        return;
    }

    // The row travels between open and 0. With open at -155, a way of -60 puts a closed row at
    // -60, and -200 stops at -155. Back from open, a way of 50 gives -105, and 200 stops at 0.
    const float open = byScreen(-155, -305);
    const float x = m_moveNode->getPositionX();
    if (way.x < 0 && x > open)
        m_moveNode->setPositionX(std::max(way.x, open));
    else if (way.x >= 0 && x < 0)
        m_moveNode->setPositionX(std::min(way.x + open, 0.f));
}

void MailSystemCell::showReadPopUp()
{
    const CCSafeObject<MailInfo> mail = m_mailInfo;
    // Noted before updateMailStatusByInfo, which may change the status; afterwards it could not be
    // told whether the list has to hear of the change.
    const bool wasUnread = mail->status == 0;
    MailController::getInstance()->updateMailStatusByInfo(mail);
    refreshView();
    if (MailType::isModerator(mail->type))
        openModeratorThread();
    else
        openReader(createReader(mail));
    if (wasUnread)
        post(MailController::savedMailListChange);
}

void MailSystemCell::openModeratorThread()
{
    if (usesWindow())
    {
        openInWindow(true);
        return;
    }
    // The flag of the player's own account decides from which side the thread is shown: 2 and 5
    // open it as received, other values as sent.
    const int gmFlag = player().gmFlag;
    const int type = gmFlag == 2 || gmFlag == 5 ? MailType::moderatorReceived : MailType::moderatorSent;
    MailController::getInstance()->openMailDialogViewFirst(m_mailInfo->fromName, m_mailInfo->fromUid, "",
                                                           type);
}

bool MailSystemCell::isTicked() const
{
    return MailController::getInstance()->isInOpMails(m_mailInfo->uid, 0);
}

void MailSystemCell::tick(bool isTicked)
{
    if (isTicked)
        MailController::getInstance()->addToOpMails(m_mailInfo->uid, 0);
    else
        MailController::getInstance()->removeFromOpMails(m_mailInfo->uid, 0);
}

/** The tick has the button's place. */
void MailSystemCell::showTick()
{
    MailRow::showTick();
    m_removeSaveBtn->setVisible(m_mailInfo->save != 0 && !MailController::getInstance()->delState);
}

/** It can be deleted then. */
void MailSystemCell::onRemoveSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    (new MailCancelSaveCommand(m_mailInfo->uid, m_mailInfo->type))->sendAndRelease();
    // The reply isn't awaited: the row changes at once, and the refresh hides the button through
    // showTick.
    m_mailInfo->save = 0;
    refreshView();
}

// A moderator's mail is removed as a dialog, for which the sender's uid is needed too; other mails
// go by their own uid and their type as text.
void MailSystemCell::deleteMail(int index)
{
    const CCSafeObject<MailInfo> mail = m_mailInfo;
    MailController* mails = MailController::getInstance();
    if (MailType::isModerator(mail->type))
        mails->removeDialogMail(mail->fromUid, mail->uid, index);
    else
        mails->removeMail(mail->uid, std::to_string(mail->type), index);
}
