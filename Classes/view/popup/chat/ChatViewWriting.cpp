/*
 * Takes what the player types in a chat panel and sends it as a chat message, a board comment or a
 * paid notice. onPostBtnClick picks the way by channel and notice state; a notice goes through
 * sendNotice and a dialog before payNotice sends it, so its text stays in the field meanwhile.
 * showState sets the list's resting place, onAddlineEvent moves the list away from it as the field
 * grows, and restoreSizes brings it back. The comment boards share one list, and m_filledBoard
 * decides whose replies may change it.
 */
#include "view/popup/chat/ChatView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceCommentCommands.h"
#include "Net/command/CountryChatCommand.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/ServerTime.h"
#include "view/guiExt/FlyRollingText.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/Draft.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Request.h"

namespace
{
constexpr int longestMessage = 500;
constexpr float noticeBarHeight = 80;
constexpr int inputHeight = 60;

ChatController* chat()
{
    return ChatController::getInstance();
}

std::string textWithHorn(const char* textId)
{
    return localText(textId, {CCCommonUtils::getNameById(std::to_string(ItemId::horn))});
}
} // namespace

// Counts calls rather than time, as the argument is ignored; onPostBtnClick compares the count
// with the chat interval. It starts at 10, so an interval up to 10 does not hold back the first
// message.
void ChatView::onEnterFrame(float /*seconds*/)
{
    ++m_secondsSinceSend;
}

void ChatView::onPostBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_secondsSinceSend < chat()->m_chatInterval)
    {
        CCCommonUtils::flyText(localText("105307"), {255, 0, 0});
        return;
    }
    m_secondsSinceSend = 0;
    const std::string text = m_inputField->getText();
    if (m_chatType == ChatInfo::commentBoard)
        m_draft->send(text,
                      new AllianceSendCommentCommand(m_allianceId, text,
                                                     LocalController::shared()->getLanguageFileName()),
                      this, &ChatView::callBackSuccess);
    else if (m_chatType == ChatInfo::kingdomChat && m_noticeState == 1)
    {
        // Returns before the field is emptied below, because payNotice reads the text from it
        // again once the dialog is answered.
        m_inputField->closeIME();
        sendNotice();
        return;
    }
    else if (!ChatController::refuseBlank(text.c_str()))
    {
        const bool isToAlliance = m_chatType == ChatInfo::allianceChat;
        const char* key = isToAlliance ? CountryChatCommand::toAlliance : CountryChatCommand::toKingdom;
        m_draft->send(text, new CountryChatCommand(key, text, ChatInfo::ownWords, "", "", nullptr), this);
    }
    m_inputField->setText("");
    m_inputField->closeIME();
    m_inputField->openIME();
    restoreSizes();
}

void ChatView::resetInput()
{
    m_inputField->setText("");
    m_inputField->openIME();
    restoreSizes();
}

// Undoes the shifts that onAddlineEvent has added up by going back to the stored resting values,
// so no count of the lines is needed.
void ChatView::restoreSizes()
{
    m_tableView->setPositionY(m_tableBaseY);
    m_tableView->setViewSize(m_tableBaseSize);
    m_editBGNode->setPositionY(m_editBaseY);
}

/** The field of the other channel; what was typed stays. */
void ChatView::resizeInput(bool hasStateButton)
{
    const std::string text = m_inputField->getText();
    m_inputField->setText("");
    m_inputField->resize({hasStateButton ? 360.0f : 460.0f, inputHeight});
    m_inputField->setPositionX(hasStateButton ? 80 : 0);
    // A channel without the state button is shown as plain chat, though m_noticeState keeps its 1
    // for the way back. This also sets the limit of the field, so it has to come before the text
    // is put back.
    showState(hasStateButton && m_noticeState == 1, true);
    m_inputField->setText(text); // a notice may be shorter
}

/** A field of more lines takes room from the list. */
void ChatView::onAddlineEvent(RefObject* height)
{
    // The change in height, not the height itself. With 30, the list and the field's background
    // rise by 30 and the list loses 30 in height, so its position plus its height stays the same.
    const auto growth = static_cast<float>(numberIn(height));
    const Size view = m_tableView->getViewSize();
    m_tableView->moveBy(0, growth);
    m_tableView->setViewSize({view.width, view.height - growth});
    m_editBGNode->moveBy(0, growth);
}

void ChatView::onEditTextEvent(RefObject* count)
{
    // The same choice of limit as in showState, so the two must change together. A null count
    // leaves the old number standing.
    const bool isNotice = m_chatType == ChatInfo::kingdomChat && m_noticeState == 1;
    const int most = isNotice ? chat()->getNoticeCharMax() : longestMessage;
    if (count)
        m_inputNum->setString(textIn(count) + "/" + std::to_string(most));
}

void ChatView::popupCloseEvent(RefObject* /*id*/)
{
    LOG_INFO("ChatView::popupCloseEvent getCurrViewCount: %d",
             PopupViewController::getInstance()->getCurrViewCount());
}

// Notices

/** Only for who has, or has had, the item. */
void ChatView::addHornTip()
{
    const std::map<int, ToolInfo>& items = ToolController::getInstance()->m_toolInfos;
    if (!items.contains(ItemId::horn))
        return;
    const Size room = m_noticeTxtNode->getContentSize();
    Node* tip = FlyRollingText::create(textWithHorn("105332"), room.width, 22, {255, 198, 0}, 60, 0);
    tip->setPosition(room.width / 2, room.height / 2);
    m_noticeTxtNode->addChild(tip);
}

void ChatView::onChangeState(RefObject* /*sender*/, unsigned /*event*/)
{
    m_noticeState = 1 - m_noticeState;
    switchState(false);
}

void ChatView::switchState(bool initial)
{
    if (chat()->getIsNoticeOpen())
        showState(m_noticeState == 1, initial);
}

/** Of a notice the list leaves room for the bar below it. */
void ChatView::showState(bool isNotice, bool initial)
{
    CCCommonUtils::setButtonSprite(m_btnState, isNotice ? "chat_country_btn2.png" : "chat_country_btn1.png");
    CCCommonUtils::setButtonSprite(m_sendBtn, isNotice ? "btn_green3.png" : "btn_yellow.png");
    m_inputField->setMaxChars(isNotice ? chat()->getNoticeCharMax() : longestMessage);
    if (!isNotice)
        m_inputField->changeBG("UI_Alliance_TextBox.png");
    else if (initial)
        m_inputField->changeBG("chat_notice_input_bg.png");

    // Where the list rests; a field of many lines may have taken room from it.
    const Size list = m_infoList->getContentSize();
    // In a list area 600 high, a notice puts the list at 80 with a height of 520, and plain chat
    // at 0 with 600: the sum is 600 either way.
    m_tableBaseY = isNotice ? noticeBarHeight : 0;
    m_tableBaseSize = {list.width, list.height - m_tableBaseY};
    if (initial)
    {
        m_tableView->setViewSize(m_tableBaseSize);
        m_tableView->setPositionY(m_tableBaseY);
    }
    else
    {
        // Only the bar's height is added or taken, so room already given to a field of many lines
        // is kept. A list at 30 with a height of 570 goes to 110 with 490 for a notice, and back
        // again after it.
        const float growth = isNotice ? -noticeBarHeight : noticeBarHeight;
        const Size view = m_tableView->getViewSize();
        m_tableView->setViewSize({view.width, view.height + growth});
        m_tableView->moveBy(0, -growth);
    }
    m_noticeBGNode->setVisible(isNotice);
    m_tableView->reloadAtSameOffset(); // its ends have moved
}

// Checks in order: a ban that still runs, empty or blank text, the item, and the price only when
// no item is left. Nothing is sent here; the dialog's callbacks do that.
void ChatView::sendNotice()
{
    const int ban = secondsUntil(chat()->getNoticeBanTime());
    if (ban > 0)
        YesNoDialog::showTimeWithDes(localText("105334"), localText("105335"), ban);
    else if (m_inputField->getText().empty() || ChatController::refuseBlank(m_inputField->getText().c_str()))
        return;
    else if (toolOf(ItemId::horn).getCNT() > 0)
        YesNoDialog::show(textWithHorn("104955"), VoidCallback::create(this, &ChatView::sureSendNoticeByTool),
                          0, false, VoidCallback::create(this, &ChatView::cancelSendNotice));
    else
        YesNoDialog::showButtonAndGold(textWithHorn("105333"),
                                       VoidCallback::create(this, &ChatView::sureSendNoticeByPoint),
                                       localText("confirm"), chat()->getNoticePrice(), "");
}

void ChatView::sureSendNoticeByPoint()
{
    // The gold is checked when the player agrees, not when the price is shown. If hasGold refuses,
    // nothing is sent and the text stays in the field.
    if (hasGold(chat()->getNoticePrice()))
        payNotice(true);
}

void ChatView::sureSendNoticeByTool()
{
    payNotice(false);
}

void ChatView::payNotice(bool usePoint)
{
    // The dialog's callbacks carry no text, so the field is read and checked for blanks once more.
    // It is emptied afterwards, whether or not a command went out.
    const std::string text = m_inputField->getText();
    if (!ChatController::refuseBlank(text.c_str()))
        m_draft->send(text, new NoticeChatCommand(text, usePoint, ItemId::horn, ""), this);
    resetInput();
}

/** The text stays: the back key says No, too. */
void ChatView::cancelSendNotice()
{
    m_inputField->openIME();
}

// The comment board

void ChatView::askForComments()
{
    // Claimed before the request goes out, so that getServerData can tell whether the shared list
    // still belongs to this board when the reply arrives.
    m_filledBoard = this;
    request(this,
            new GetAllianceCommentsCommand(m_allianceId, 1, LocalController::shared()->getLanguageFileName()))
        .then(&ChatView::getServerData);
}

void ChatView::getServerData(RefObject* result)
{
    if (m_filledBoard != this)
        return;
    if (const auto* list = dynamic_cast<ValueArray*>(static_cast<NetResult*>(result)->getData()))
    {
        ChatInfos& comments = chat()->m_commentList;
        // Each record goes to the front, so A, B, C from the reply end up as C, B, A;
        // callBackSuccess adds a new comment at the back. If the reply holds no list, the old
        // comments stay.
        comments.clear();
        for (ValueDict* entry : recordsOf(list))
        {
            comments.emplace_front(entry);
            comments.front().type = ChatInfo::commentBoard;
        }
    }
    m_tableView->reloadData();
}

/** An alliance's member speaks for it. */
void ChatView::callBackSuccess(RefObject* result)
{
    // The entry is built from the player's own data and takes just the text from the reply, so the
    // list need not be asked for again.
    const auto* params = dynamic_cast<ValueDict*>(static_cast<NetResult*>(result)->getData());
    if (!params || m_filledBoard != this)
        return;
    const AllianceInfo& alliance = player().allianceInfo;
    ChatInfo comment;
    comment.senderUid = player().uid;
    comment.senderName = player().name;
    comment.msg = params->getText("comment");
    comment.type = ChatInfo::commentBoard;
    comment.time = static_cast<int>(WorldController::getInstance()->getTime() / 1000);
    comment.allianceId = comment.senderAllianceId = alliance.uid;
    comment.asn = player().isInAlliance() ? alliance.abbr : "";
    comment.senderPic = player().isInAlliance() ? alliance.icon : player().pic;
    comment.chatType = player().isInAlliance() ? 2 : 1;
    chat()->m_commentList.push_back(comment);
    post(ChatController::updated);
}
