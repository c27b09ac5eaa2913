/*
 * Keeps the mail badge, the buttons for editing mails and the chat line of the main interface up
 * to date. Unread mails come from the new mail list or from the older counters, at once or after a
 * delay. The chat line has two sources, the native chat's last messages and the game's own lists;
 * both end in showChatLine, which shows a message only if its channel's icon is visible.
 * changeMailDelState and onCancelDelMailClick switch the editing buttons and
 * MailController::delState together and then post messages for other views.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "Net/command/RecordCommands.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/text/SystemLabel.h"
#include "model/ChatInfo.h"
#include "model/PlayerInfo.h"
#include "view/popup/hud/UIComponentOldTitle.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/mail/MailPopUpView.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/shapes/PlayerTexts.h"

#include <algorithm>

// Mails

/** The object is a delay in seconds: a report of a fight is not told before the fight was seen. */
void UIComponent::updateMailNum(RefObject* object)
{
    // Null asks for the count right now.
    if (!object)
    {
        delayUpdateMailNum();
        return;
    }
    const auto* delay = dynamic_cast<BoxedFloat*>(object);
    // A node of its own carries the wait, so several delayed counts can run side by side.
    // RemoveSelf has to come last, because it takes away the node on which the sequence runs. An
    // object that is no BoxedFloat counts as a delay of 0.
    Node* clock = Node::create();
    addChild(clock);
    clock->runAction(Sequence::create(DelayTime::create(delay ? delay->getValue() : 0),
                                      VoidCallback::create(this, &UIComponent::delayUpdateMailNum),
                                      RemoveSelf::create()));
}

void UIComponent::delayUpdateMailNum()
{
    if (isCoveredByChat())
        return;
    MailController* mails = MailController::getInstance();
    const MailCountObj& unread = GlobalData::shared()->mailCount;
    // The new list knows its total; otherwise six counters are added. Three unread in saveR, one
    // in perR and two in sysR, for instance, give 6.
    const int count = mails->getIsNewMailListEnable() ? mails->getNewMailUnreadNum()
                                                      : unread.saveR + unread.perR + unread.sysR +
                                                            unread.studioR + unread.fightR + unread.modR;
    m_mailBtnTimes->setString(count > 0 ? CC_ITOA(count) : "");
    // The 4 is the number of nodes that follow and has to change with the list. At a count of 0
    // the four disappear together.
    CCCommonUtils::setNodeShow(count > 0, 4, m_mailBtnTimes.getObject(), m_mailBtnTimesBG.getObject(),
                               m_mailBGFlag2.getObject(), m_corwNode.getObject());
    refreshAllTipsNum();
}

void UIComponent::onMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    onCancelMoveBuild();
    playConfirm();
    // With the new list the chat service shows the mails, and the guide is not told of it.
    if (MailController::getInstance()->getIsNewMailListEnable())
    {
        ChatServiceGlintbox::showChannelListFrom2dx(false);
        return;
    }
    openPanel(MailPopUpView::create(0));
    tellGuide("UI_mail");
}

/** Writing has its place in the mail box itself, and all mails are ticked there, too. */
void UIComponent::showMailDelState(bool isDeleting)
{
    // Editing and cancelling take turns, while the first two buttons stay hidden in both states.
    const auto show = [&](Node* write, Node* deleteAll, Node* edit, Node* cancel)
    {
        CCCommonUtils::setNodeShow(false, 2, write, deleteAll);
        CCCommonUtils::setNodeShow(!isDeleting, 1, edit);
        CCCommonUtils::setNodeShow(isDeleting, 1, cancel);
    };
    // A pad has its own set of these buttons in the old title. Until that title exists, the
    // component's own are switched.
    if (hasPadTitle() && m_oldTitle)
        show(m_oldTitle->m_wrireMailBtn, m_oldTitle->m_delAllMailBtn, m_oldTitle->m_delMailOpBtn,
             m_oldTitle->m_cancelDelMailBtn);
    else
        show(m_wrireMailBtn, m_delAllMailBtn, m_delMailOpBtn, m_cancelDelMailBtn);
}

// Resets the buttons alone; delState and the ticked mails are left as they are.
void UIComponent::resetMailBtns()
{
    showMailDelState(false);
}

// Only announces the wish with a 1; changeMailDelState makes the change, and onCancelDelMailClick
// sends 0 to end it.
void UIComponent::onDelMailOPClick(RefObject* /*sender*/, unsigned /*event*/)
{
    post("mail_edit_msg", 1);
}

void UIComponent::changeMailDelState()
{
    showMailDelState(true);
    // State and emptied selection are in place before the message goes out, so that a listener
    // finds both up to date.
    MailController::getInstance()->delState = true;
    MailController::getInstance()->clearOpMails();
    post("mail_del_msg");
}

void UIComponent::onCancelDelMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showMailDelState(false);
    MailController::getInstance()->delState = false;
    MailController::getInstance()->clearOpMails();
    post("mail_del_msg");
    post("mail_edit_msg", 0);
}

void UIComponent::onDelAllMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    post("mail_del_all_msg");
}

void UIComponent::onWriteMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(MailWritePopUpView::create("", "", "", ""));
    // The two arrays belong together by position: the kind 8 at place 0 goes with the count 1 at
    // place 0.
    ValueArray* kinds = ValueArray::create();
    kinds->add(BoxedInt::create(8));
    ValueArray* counts = ValueArray::create();
    counts->add(BoxedInt::create(1));
    (new DataRecordCommand(2, kinds, counts))->sendAndRelease();
}

// The chat line

void UIComponent::changeChatChannel(int channel)
{
    // Channel 0 is the kingdom's and 2 the alliance's. Other numbers leave the icons as they are.
    if (channel == 0 || channel == 2)
    {
        m_countryIcon->setVisible(channel == 0);
        m_allianceIcon->setVisible(channel == 2);
    }
    // Comes after the icons, since a line is shown only for the channel whose icon is visible.
    refreshChatLine(channel);
}

void UIComponent::refreshChatInfo(int channel)
{
    if (!ChatServiceGlintbox::enableNativeChat || ChatServiceGlintbox::isChatShowing)
        return;
    // A message without a positive seqId counts as none and is passed on as null.
    const auto present = [](const ChatInfo& message) { return message.seqId > 0 ? &message : nullptr; };
    const ChatController* chats = ChatController::getInstance();
    showChatLine(channel, present(chats->m_lastCountryMsg), present(chats->m_lastAllianceMsg), true);
}

void UIComponent::updateChatInfo(int channel)
{
    if (GlobalData::shared()->android_native_chat == 1)
        return;
    // The newest message stands at the end of its list. The pointer leads into the list itself, so
    // it is used at once and not kept.
    const auto newest = [](const ChatInfos& list) { return list.empty() ? nullptr : &list.back(); };
    const ChatController* chats = ChatController::getInstance();
    showChatLine(channel, newest(chats->m_countryList), newest(chats->m_allianceList), false);
}

static std::string textOf(const ChatInfo& message, bool isAlliance, bool isNative)
{
    constexpr int invitation = 8;
    // Tested first and for the alliance alone: a post of 8 in the kingdom's channel keeps its own
    // text.
    if (isAlliance && message.post == invitation)
        return localText("7100270") + " " + localText("7100271");
    if (isNative && ChatServiceGlintbox::isStickMsg(message.msg))
        return "[" + localText("105109") + "]";
    return message.msg;
}

/** The first line, and no more of it than there is room for. */
static std::string shorten(const std::string& text)
{
    constexpr size_t most = 30;
    size_t end = text.find_first_of("\t\r\n");
    // Without a line break the search gives a huge position, which becomes 30 here. "Hello\nyou"
    // has its break at 5, below its size of 9, and turns into "Hello...". A plain text of 12
    // letters keeps the end at 30, beyond its size, and stays whole.
    if (end >= std::min(most, text.size()))
        end = most;
    return end < text.size() ? CCCommonUtils::subStrByUtf8(text, 0, static_cast<int>(end)) + "..." : text;
}

void UIComponent::showChatLine(int channel, const ChatInfo* kingdom, const ChatInfo* alliance, bool isNative)
{
    const bool isKingdom = channel == 0 && m_countryIcon->isVisible();
    const bool isAlliance = channel == 2 && m_allianceIcon->isVisible();
    if (!isKingdom && !isAlliance)
        return; // what shows is the other channel's
    m_chatName->setString("");
    // A sender with a VIP level pushes the player's name aside further down, so both texts return
    // to their places before a new line is laid out.
    m_messageText->setPosition(m_messagePoint);
    m_chatPlayerName->setPosition(m_chatPlayerPoint);
    const ChatInfo* message = kingdom;
    // A player without an alliance gets the line for no message, even if an old alliance message
    // is still held.
    if (isAlliance)
        message = player().isInAlliance() ? alliance : nullptr;
    if (!message)
    {
        m_messageText->setString(localText("105310"));
        return;
    }

    std::string name = message->senderName;
    // An asn of ABC and a sender Tom give "(ABC) Tom". The native alliance chat leaves the prefix
    // out.
    if (!message->asn.empty() && !(isAlliance && isNative))
        name = "(" + message->asn + ") " + name;
    std::string text = textOf(*message, isAlliance, isNative);
    if (isKingdom && name.empty() && text.empty())
    {
        LOG_HERE("name NULL msg NULL");
        return;
    }
    m_chatPicNode->removeAllChildren();
    CCCommonUtils::createHeadImg(m_chatPicNode, message->senderUid, message->senderPic, message->senderPicVer,
                                 90);
    if (message->vip > 0)
    {
        m_chatName->setString(localText("103001", {CC_ITOA(message->vip)}));
        // The VIP text has to be set first, because its width decides where the name starts: at x
        // 20 and 50 wide, it puts the name at 80.
        m_chatPlayerName->setPositionX(m_chatName->getPositionX() + m_chatName->boundingBox().size.width +
                                       10);
    }
    m_chatPlayerName->setString(plainLine(name) + ": ");
    text = shorten(text);
    if (!isNative)
        CCCommonUtils::StringReplace(text, "\n", "");
    m_messageText->setString(plainLine(text));
}

FiniteTimeAction* UIComponent::moveChatInfo(int direction)
{
    // With direction 1 the action jumps 200 to the left in no time and glides back within 0.2
    // seconds; -1 mirrors this. The two moves cancel out, so the node ends where it began.
    const auto way = static_cast<float>(200 * direction);
    return Spawn::create(Sequence::create(MoveBy::create(0, {-way, 0}), MoveBy::create(0.2F, {way, 0})),
                         Sequence::create(FadeIn::create(0), FadeOut::create(0.2F)));
}

// Stands in for a tap on the chat button, so the same choice of channel and chat applies.
void UIComponent::openChatView()
{
    onChatBtnClick(nullptr, 0);
}
