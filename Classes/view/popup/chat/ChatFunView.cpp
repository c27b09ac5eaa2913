/*
 * Builds a menu of buttons for one chat message and carries out the one that is tapped. init
 * copies the message, chooses the button types by channel, rank, alliance and gmFlag, then builds
 * the buttons from them. The buttons get no handlers of their own: ccTouchEnded finds the one
 * under the finger and passes its type to run. m_btnTypes and m_buttons therefore have to stay in
 * step, index by index. The ban button is the one that changes while the menu is open, when a push
 * or the player's own choice alters the ban.
 */
#include "view/popup/chat/ChatFunView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceCommentCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/ChatModerationCommands.h"
#include "Net/command/ProfileCommands.h"
#include "Net/push/ChatPushes.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/chat/ChatLinks.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

namespace
{
constexpr int moderator = 2;  // may ban, and no more
constexpr int gameMaster = 3; // may lift bans, too
constexpr const char* systemSender = "3000002";
// Ids of the two titles of the mute button: the first while the sender may write, the second while
// he is banned.
constexpr const char* ban = "105207";
constexpr const char* banned = "105209";

const ChatShieldInfo& blocked()
{
    return GlobalData::shared()->chatShieldInfo;
}

YesNoDialog* ask(const char* questionId, const std::string& name, VoidCallback* onYes)
{
    // The name goes through plainLine before it is put into the question. Callers that use the
    // dialog test it for null.
    return YesNoDialog::show(textWithNames(questionId, {plainLine(name)}), onYes);
}
} // namespace

ChatFunView* ChatFunView::create(const ChatInfo& message, int type)
{
    return createWith<ChatFunView>(&ChatFunView::init, message, type);
}

bool ChatFunView::init(const ChatInfo& message, int type)
{
    PopupBaseView::init();
    // A copy, so that the menu does not depend on the list keeping the message.
    m_message = message;
    m_type = type;
    setIsHDPanel(true);
    // The order matters: the layout binds m_btnNode, m_bg and m_titleNode, which buildButtons
    // fills and moves, and chooseButtons has to settle the types before that.
    loadLayout(this, "AllianceFunBtnView", Director::shared()->getWinSize());
    chooseButtons();
    m_nameLabel->setString(withoutMarkup(plainLine(m_message.senderName)));
    buildButtons();
    // The menu takes every touch while it is open, and ccTouchBegan accepts them all, so that a
    // tap beside the panel can close it.
    touchesOnStage(this, 1, Swallow::yes);
    observeOnStage(this, ChatBanPush::received, &ChatFunView::setBanBtnStatus);
    return true;
}

bool ChatFunView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_bg, m_titleBg, m_totalNode, m_titleNode, m_btnNode);
}

// The buttons

bool ChatFunView::isOwn() const
{
    return m_message.senderUid == player().uid;
}

void ChatFunView::chooseButtons()
{
    // Nobody can invite, block or mute himself or the system, so only copying is left.
    if (isOwn() || m_message.senderUid == systemSender)
    {
        m_btnTypes = {CHAT_BTN_COPY};
        return;
    }
    if (m_type == ChatInfo::commentBoard)
        chooseForBoard();
    else
    {
        constexpr int highestSoldier = 2;
        // Goes by the alliance id that the controller holds, not by the message.
        const bool isStranger = ChatController::getInstance()->m_checkedAllianceId.empty();
        const bool mayInvite =
            player().isInAlliance() && player().allianceInfo.rank > highestSoldier && isStranger;
        // In the kingdom chat this takes rank 3 or higher and a stranger. Inviting needs an
        // alliance of one's own there and joining needs to have none, so the two buttons do not
        // meet in that channel. A player of rank 3 who taps a stranger gets invite, block, copy,
        // mail and view.
        if (m_type == ChatInfo::allianceChat || mayInvite)
            m_btnTypes.push_back(CHAT_BTN_INVITE);
        if (m_type == ChatInfo::kingdomChat && !player().isInAlliance() && !m_message.asn.empty())
            m_btnTypes.push_back(CHAT_BTN_JOIN);
        m_btnTypes.insert(m_btnTypes.end(), {CHAT_BTN_BLOCK, CHAT_BTN_COPY, CHAT_BTN_MAIL, CHAT_BTN_VIEW});
    }
    // Added last, so it is the lowest button, on boards as well as in the chats.
    if (player().gmFlag >= moderator)
        m_btnTypes.push_back(CHAT_BTN_MUTE);
}

void ChatFunView::chooseForBoard()
{
    constexpr int highestMember = 3;
    // Rank 4 and higher. Lower ranks get only copy, mail and view.
    if (player().isInAlliance() && player().allianceInfo.rank > highestMember)
    {
        m_btnTypes = {CHAT_BTN_INVITE, CHAT_BTN_BLOCK};
        // A leader is not offered to block his own alliance.
        if (m_message.allianceId != player().allianceInfo.uid)
            m_btnTypes.push_back(CHAT_BTN_BLOCK_ALLIANCE);
    }
    m_btnTypes.insert(m_btnTypes.end(), {CHAT_BTN_COPY, CHAT_BTN_MAIL, CHAT_BTN_VIEW});
}

std::string ChatFunView::titleOf(ChatBtnType type) const
{
    // Indexed by the value of ChatBtnType, so a new type needs its title at the same place here.
    constexpr const char* titles[] = {"108584", "115922", "115923", "105304",
                                      "105308", "105309", "115020", ban};
    // In the chats the block button is a switch, and its title tells whether a tap blocks or
    // unblocks. Boards use the fixed title from the table.
    if (type == CHAT_BTN_BLOCK && m_type != ChatInfo::commentBoard)
        return localText(blocked().isShield(m_message.senderUid) ? "105315" : "105312");
    return localText(titles[type]);
}

void ChatFunView::buildButtons()
{
    const float scale = byScreen(1, 2);
    const int count = static_cast<int>(m_btnTypes.size());
    for (int i = 0; i < count; ++i)
    {
        Button* button = Button::create(CCLoadSprite::createScale9Sprite("but_blue.png"));
        button->setPreferredSize(Size(400, 60) * scale);
        // Counts from the bottom, so that the first type ends up on top. With 5 buttons at scale 1
        // they stand at 300, 225, 150, 75 and 0.
        button->setPosition(0, static_cast<float>(count - 1 - i) * 75 * scale + byScreen(0, 30));
        if (isHD())
            for (const unsigned state :
                 {ControlState::normal, ControlState::highlighted, ControlState::disabled})
                button->setTitleFontSizeForState(40, state);
        CCCommonUtils::setButtonTitle(button, titleOf(m_btnTypes[i]));
        m_btnNode->addChild(button);
        m_buttons.push_back(button);
        if (m_btnTypes[i] == CHAT_BTN_MUTE)
            m_banBtn = button;
    }
    if (m_banBtn)
    {
        // The grey look has to be in place before showBan, which may disable the button at once.
        m_banBtn->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Btn_grey.png"),
                                              ControlState::disabled);
        showBan();
    }
    // The panel grows with the number of buttons: 5 at scale 1 give 5 * 72 + 100 = 460, and the
    // title stands 55 below that edge, at 405.
    const float height = (static_cast<float>(count) * 72 + 100) * scale;
    m_bg->setContentSize({604 * scale, height});
    m_titleNode->setPositionY(height - 55 * scale);
}

// Touches

bool ChatFunView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void ChatFunView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_bg, touch))
    {
        closeSelf();
        return;
    }
    for (size_t i = 0; i < m_buttons.size(); ++i)
        if (isTouchInside(m_buttons[i], touch))
        {
            run(m_btnTypes[i]);
            return;
        }
}

void ChatFunView::run(ChatBtnType type)
{
    switch (type)
    {
    case CHAT_BTN_INVITE:
        return onInviteClick();
    case CHAT_BTN_BLOCK:
        if (m_message.senderUid.empty())
            return;
        // A board asks with its own question. In the chats onBlockBtnClick first looks whether the
        // sender is blocked already.
        if (m_type == ChatInfo::commentBoard)
            ask("115925", m_message.senderName, VoidCallback::create(this, &ChatFunView::onYesBlock));
        else
            onBlockBtnClick();
        return;
    case CHAT_BTN_BLOCK_ALLIANCE:
        if (!m_message.allianceId.empty())
            ask("115926", m_message.senderName, VoidCallback::create(this, &ChatFunView::onYesBlockAlliance));
        return;
    case CHAT_BTN_COPY:
        return onCopyBtnClick();
    case CHAT_BTN_MAIL:
        return onMailBtnClick();
    case CHAT_BTN_VIEW:
        return onViewBtnClick();
    case CHAT_BTN_JOIN:
        return onJoinClick();
    case CHAT_BTN_MUTE:
        return onBanClick();
    }
}

void ChatFunView::close()
{
    closeSelf();
}

// Alliances

void ChatFunView::onInviteClick()
{
    if (m_message.senderUid.empty())
        return;
    request(this, new InvitesAllianceCommand(m_message.senderUid)).then(&ChatFunView::inviteFunc);
    // Closes at once, without waiting for the reply.
    close();
}

void ChatFunView::inviteFunc(RefObject* /*result*/)
{
    ChatController::getInstance()->announceInvitation(m_message.senderName);
}

void ChatFunView::onJoinClick()
{
    // The menu stays open meanwhile. joinFunc closes it together with the other popups, but only
    // if the reply holds an alliance.
    request(this, new GetUserInfoCommand(m_message.senderUid)).thenHere(&ChatFunView::joinFunc);
}

void ChatFunView::joinFunc(RefObject* result)
{
    openAllianceOf(result, true);
}

// Bans

bool ChatFunView::isBanned() const
{
    // The message in the list is preferred, because its ban may have changed since the copy was
    // made. The copy serves when the list no longer has the message. A ban that ends at this very
    // moment counts as over.
    const ChatInfo* message = ChatController::getInstance()->find(m_type, m_message.id);
    return (message ? message : &m_message)->banTime > worldTime();
}

void ChatFunView::setBanBtnStatus(RefObject* /*object*/)
{
    if (m_banBtn && m_type != ChatInfo::commentBoard) // whose messages are not marked
        showBan();
}

void ChatFunView::showBan()
{
    CCCommonUtils::setButtonTitle(m_banBtn, localText(isBanned() ? banned : ban));
    // Enabling again undoes what onYesBan or an earlier call has disabled. During a ban the button
    // is disabled only for flag 2, which cannot lift bans.
    if (!isBanned())
        m_banBtn->setEnabled(true);
    else if (player().gmFlag == moderator)
        m_banBtn->setEnabled(false);
}

void ChatFunView::onBanClick()
{
    // A new ban is confirmed in a dialog that also shows the choice of time. Lifting one takes
    // flag 3 and goes out without a question, and the title changes before the server has
    // answered.
    if (!isBanned())
    {
        if (YesNoDialog* dialog =
                ask("105210", m_message.senderName, VoidCallback::create(this, &ChatFunView::onYesBan)))
            dialog->showMuteTimeNode();
    }
    else if (player().gmFlag == gameMaster)
    {
        CCCommonUtils::setButtonTitle(m_banBtn, localText(ban));
        (new ChatUnBanCommand(m_message.senderUid))->sendAndRelease();
    }
}

void ChatFunView::onYesBan()
{
    constexpr int hour = 3600;
    if (!m_banBtn)
        return;
    ChatController* chat = ChatController::getInstance();
    // The length is read from the controller. If it holds none, an hour is stored there, and the
    // command below then reads 3600.
    if (chat->getBanTime() <= 0)
        chat->setBanTime(hour);
    (new ChatBanCommand(m_message.senderUid, chat->getBanTime()))->sendAndRelease();
    CCCommonUtils::setButtonTitle(m_banBtn, localText(banned));
    // Keeps a second ban from being sent. showBan enables the button again once the sender is no
    // longer banned.
    m_banBtn->setEnabled(false);
}

// The text and its sender

void ChatFunView::onCopyBtnClick()
{
    // The original text is copied, even if the row shows a translation.
    CCDevice::clipboardSetText(m_message.msg);
    close();
}

void ChatFunView::onMailBtnClick()
{
    close();
    ChatController::getInstance()->sendMail(m_message.senderName, m_message.senderUid);
}

void ChatFunView::onViewBtnClick()
{
    PopupViewController* popups = PopupViewController::getInstance();
    if (m_message.senderUid.empty())
        popups->removeAllPopupView();
    else if (isOwn())
    {
        popups->removeAllPopupView();
        popups->addPopupInView(RoleInfoView::create(&player(), 1, "", "", ""));
    }
    else
    {
        close();
        RoleInfoView::createInfoByUid(m_message.senderUid);
    }
}

// Blocks

void ChatFunView::onBlockBtnClick()
{
    // Unblocking needs no question. It names the entry in the block list by its uuid, while
    // blocking names the sender by his uid.
    if (blocked().isShield(m_message.senderUid))
    {
        (new ChatUnLockCommand(blocked().getUuid(m_message.senderUid)))->sendAndRelease();
        close();
    }
    else if (YesNoDialog* dialog =
                 ask("105313", m_message.senderName, VoidCallback::create(this, &ChatFunView::onYesBlock)))
        dialog->showCancelButton();
}

void ChatFunView::onYesBlock()
{
    // Both the question of the board and that of the chat end here, and each has its own command.
    if (m_type == ChatInfo::commentBoard)
        (new AllianceCommentShieldAdd(m_message.senderUid, ""))->sendAndRelease();
    else
        (new ChatLockCommand(m_message.senderUid))->sendAndRelease();
    close();
}

void ChatFunView::onYesBlockAlliance()
{
    (new AllianceCommentShieldAdd("", m_message.allianceId))->sendAndRelease();
    close();
}
