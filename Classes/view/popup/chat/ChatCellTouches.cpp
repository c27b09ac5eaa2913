/*
 * Decides what a tap on one row of the chat does: switch the translation, answer a rally call,
 * apply to an alliance, open a shared report, or open the menu for the sender. ccTouchEnded tries
 * them in that order and stops at the first that fits. The row may show another message, or the
 * list may have lost the old one, by the time the server replies. So messages are kept as ids and
 * looked up again on each reply: m_askedMessageId serves translations, applications and reports,
 * m_menuMessageId the menu.
 */
#include "view/popup/chat/ChatCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/ChatLookupCommands.h"
#include "Net/command/MailReadCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/PopupViewController.h"
#include "controller/SeaMonsterController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "model/GlobalData.h"
#include "model/MailType.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/chat/ChatFunView.h"
#include "view/popup/chat/ChatLinks.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
int openPopups()
{
    return PopupViewController::getInstance()->getCurrViewCount();
}

PopupBaseView* popupOnTop()
{
    return PopupViewController::getInstance()->getCurrentPopupView();
}

/** The port lies behind the chat. */
void answerCall(const std::string& monsterUid)
{
    // The popups go only when the invitation could be resolved; otherwise the chat stays open.
    if (SeaMonsterController::getInstance()->resolveSeaMonsterInviteIOS(monsterUid))
        PopupViewController::getInstance()->removeAllPopupView();
}

std::string textIn(RefObject* result, const char* key)
{
    // The cast is unchecked, so only a NetResult may be passed in.
    return CCCommonUtils::castDict(static_cast<NetResult*>(result)->getData())->getText(key);
}
} // namespace

ChatInfo* ChatCell::message() const
{
    return ChatController::getInstance()->find(m_type, m_messageId);
}

ChatInfo* ChatCell::askedMessage() const
{
    return ChatController::getInstance()->find(m_type, m_askedMessageId);
}

bool ChatCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Parts of a row that are scrolled out of the list must not react, so this test comes before
    // the others.
    if (!isTouchUnclipped(this, touch))
        return false;
    if (isTouchInside(m_translateBtn, touch))
        m_translateBtn->setHighlighted(true);
    return isTouchInside(m_touchNode1, touch) || isTouchInside(m_touchNode2, touch);
}

void ChatCell::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_translateBtn, touch))
        m_translateBtn->setHighlighted(true);
}

void ChatCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // Comes before the drag test, so that a drag does not leave the button lit.
    m_translateBtn->setHighlighted(false);
    // A longer way is scrolling and not a tap: 30 still counts as a tap, 31 does not.
    if (movedY(touch) > dragDistance)
        return;
    // Tested before the two touch nodes, so that a tap on the translation does not open the menu
    // as well.
    if (m_translateNode->isVisible() && isTouchInside(m_langNode, touch))
    {
        onTranslateClick();
        return;
    }
    if (!isTouchInside(m_touchNode1, touch) && !isTouchInside(m_touchNode2, touch))
        return;
    const ChatInfo* tapped = message();
    if (!tapped)
        return;
    // In a rally call the msg field carries the uid that answerCall needs, so this message is not
    // treated as text.
    if (tapped->post == ChatInfo::rallyCall && isTouchInside(m_touchNode1, touch))
    {
        answerCall(tapped->msg);
        return;
    }
    // -1 means not counted yet. The first tap that gets this far notes how many popups are open,
    // and openMenu compares later counts with it: with 1 noted, a tap while 2 are open brings up
    // no menu in the kingdom and alliance chats.
    if (m_popupCount == -1)
        m_popupCount = openPopups();
    // One button with two uses: in the kingdom chat it applies to the sender's alliance, elsewhere
    // it opens the shared report. A message without a report falls through to the menu. The id is
    // stored first because the reply handlers find the message by it.
    if (m_joinBtn->isVisible() && isTouchInside(m_joinBtn, touch))
    {
        m_askedMessageId = tapped->id;
        if (m_type == ChatInfo::kingdomChat)
        {
            request(this, new ApplyAllianceCommand(tapped->allianceId))
                .waitOnScreen()
                .then(&ChatCell::joinSuccess);
            return;
        }
        if (openReport(*tapped))
            return;
    }
    openMenu(*tapped);
}

// The translation

void ChatCell::onTranslateClick()
{
    ChatInfo* shown = message();
    if (!shown)
        return;
    // A translation on screen gives way to the original. From the original, a stored translation
    // is shown at once; without one, a comment board asks the server itself, and the other
    // channels leave it to the controller.
    if (!m_isOriginal)
    {
        shown->isShowOriginal = true;
        showOriginal(*shown);
    }
    else if (!shown->translationMsg.empty())
    {
        shown->isShowOriginal = false;
        showTranslation(*shown);
    }
    else if (m_type == ChatInfo::commentBoard)
    {
        shown->isShowOriginal = false;
        showTranslation(*shown);
        // Has to follow showTranslation, since the translation is still empty at that point and
        // the label would not keep the original text.
        m_msgLabel->setString(plainText(shown->msg)); // until it is there
        m_askedMessageId = shown->id;
        request(this, new TranslateCommand(shown->msg)).then(&ChatCell::setTranslation);
    }
    else
    {
        shown->isShowOriginal = true;
        ChatController::getInstance()->addLocalTranslate(shown);
    }
}

void ChatCell::setTranslation(RefObject* result)
{
    ChatInfo* asked = askedMessage();
    const std::string translation = textIn(result, "translationMsg");
    if (!asked || translation.empty())
        return;
    asked->setTranslation(translation);
    // The translation is stored with its message in any case, but drawn only if this row still
    // shows that message.
    if (asked->id == m_messageId)
        showTranslation(*asked);
}

// Invitations and reports

void ChatCell::joinSuccess(RefObject* /*result*/)
{
    // A row that has moved on to another message keeps its button.
    if (m_messageId == m_askedMessageId)
        m_joinBtn->setVisible(false);
    const ChatInfo* asked = askedMessage();
    // A player who is in an alliance by now is not told of an application.
    if (asked && !player().isInAlliance())
        AllianceManager::tellOfApplication(asked->asn);
}

/** False for a message that has none. */
bool ChatCell::openReport(const ChatInfo& message)
{
    if (message.post == ChatInfo::battleReportShare)
    {
        LOG_INFO("share mail");
        request(this, new MailReadCommand(message.reportUid, std::to_string(MailType::battleReport)))
            .waitOnScreen()
            .thenHere(&ChatCell::readMailSuccess);
        return true;
    }
    if (message.post != ChatInfo::scoutReportShare)
        return false;
    LOG_INFO("detect share mail");
    // The sheet is loaded ahead of the reply, and its release is tied to this row.
    loadSheets({6});
    releaseSheetsWith(this, {6});
    auto* command = new MailReadCommand(message.detectReportUid, std::to_string(MailType::scoutReport));
    command->setFromChat();
    request(this, command).thenHere(&ChatCell::readDetectRepMailSuccess);
    return true;
}

void ChatCell::readMailSuccess(RefObject* result)
{
    // The uids come from the message and not from the reply. If the list has lost the message,
    // nothing opens.
    if (const ChatInfo* shared = askedMessage())
        openSharedBattle(result, shared->reportUid, shared->senderUid, true);
}

void ChatCell::readDetectRepMailSuccess(RefObject* result)
{
    if (const ChatInfo* shared = askedMessage())
        openSharedScouting(result, shared->detectReportUid, shared->senderUid, true);
}

// The menu of what can be done with the sender

void ChatCell::openMenu(const ChatInfo& message)
{
    ChatController* chat = ChatController::getInstance();
    const bool isOnTop = openPopups() == m_popupCount;
    if (m_type == ChatInfo::kingdomChat)
    {
        // The menu waits for the reply here. m_isWaitingMenu keeps further taps from sending the
        // question again, and the panel now on top is remembered so that openChatFun can tell
        // whether the player has gone elsewhere.
        if (!m_isWaitingMenu && isOnTop)
        {
            chat->m_touchedIndex = m_index;
            m_menuMessageId = message.id;
            m_menuPanel = popupOnTop();
            request(this, new ChatIsInAllanceCommand(message.senderUid))
                .sets(m_isWaitingMenu)
                .orElse(&ChatCell::openChatFun)
                .then(&ChatCell::openChatFun);
        }
    }
    else if (m_type == ChatInfo::commentBoard)
    {
        chat->m_touchedIndex = m_index;
        // On a board the menu is offered only to members of the alliance that the board belongs
        // to, and not for their own comments.
        if (message.senderUid != player().uid && player().isInAlliance() &&
            player().allianceInfo.uid == m_allianceId)
            showMenu(&message, m_type);
    }
    else if (isOnTop)
        showMenu(&message, m_type);
    LOG_INFO("call0:idx:%d  type:%d", m_index, m_type);
}

/** Whatever the server said: the menu knows what it can offer. It may have taken a minute. */
void ChatCell::openChatFun(RefObject* /*result*/)
{
    // Without this test a late reply would put the menu over some other popup.
    if (!m_menuPanel || m_menuPanel.get() != popupOnTop())
        return;
    showMenu(ChatController::getInstance()->find(ChatInfo::kingdomChat, m_menuMessageId),
             ChatInfo::kingdomChat);
}

void ChatCell::showMenu(const ChatInfo* message, int type)
{
    // Lookups by id may find nothing, so null is accepted and opens no menu.
    if (message)
        openPopup(ChatFunView::create(*message, type));
}
