/*
 * Shows the chat popup for one channel at a time: the kingdom, the alliance or the comment board
 * of an alliance. The messages belong to ChatController, and the table reads them through
 * messages(), which follows m_chatType, so a change of channel needs only a reload. News arrives
 * as events: updateChat schedules one reload for the next frame, and reload decides whether the
 * list stays where it is or goes to the newest message. Older alliance messages are requested from
 * onScroll when the list is pulled down past its top. Comment boards share one list, so a board
 * has to clear and refill it when another has used it.
 */
#include "view/popup/chat/ChatView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/LogInData.h"
#include "controller/ChatController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AlertAddAllianceView.h"
#include "view/popup/chat/ChatBoard.h"
#include "view/popup/chat/ChatCell.h"
#include "view/popup/chat/ChatLinks.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Draft.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
// Height of a row with its time line. timeHeight is what a row loses when it shows no time.
constexpr float rowHeight = 130;
constexpr float timeHeight = 30;
constexpr int promptTag = 124;
// The input field, alone and beside the button that changes the state
constexpr Size wideInput{460, 60};
constexpr Size narrowInput{360, 60};
constexpr float stateButtonWidth = 80;

ChatController* chat()
{
    return ChatController::getInstance();
}
} // namespace

ChatView* ChatView::create(int channel, const std::string& allianceId, int noticeState)
{
    return createWith<ChatView>(&ChatView::init, channel, allianceId, noticeState);
}

bool ChatView::init(int channel, const std::string& allianceId, int noticeState)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // Set before anything is built, since the layout, the input and the table all depend on the
    // channel.
    m_chatType = channel;
    m_allianceId = allianceId;
    m_noticeState = noticeState;
    if (channel == ChatInfo::commentBoard)
    {
        useSheets(this, {205});
        // Otherwise the table would start with the comments of the board opened before.
        chat()->m_commentList.clear();
    }
    CCBLoadFile("ChatView", this, this);
    setTitleName(localText(channel == ChatInfo::commentBoard ? "115929" : "105316"));
    // Comes before addTable, which takes its size and its number of visible rows from the list
    // area stretched here.
    fitWindow();
    addInput();
    addTable();
    CCCommonUtils::setButtonTitle(m_countryBtn, localText("105300"));
    CCCommonUtils::setButtonTitle(m_unionBtn, localText("105602"));
    markTab();
    UIComponent::getInstance()->updateNewChatNews(0);
    // Only notes which lists are empty. The requests go out from onEnter.
    needHistory();

    addHornTip();
    if (channel == ChatInfo::commentBoard)
        askForComments();
    else if (channel == ChatInfo::kingdomChat)
        switchState(true);
    m_draft = Draft::in(m_inputField, "chat"); // one text for all channels and boards
    // The draft is filled in before the observers below are set, so a long text would not be
    // noticed. The handler is called by hand with what the field has grown beyond its 60: a height
    // of 150 gives 90.
    if (m_inputField->getLineNumber() > 2)
        onAddlineEvent(BoxedInt::create(static_cast<int>(m_inputField->getContentSize().height) - 60));

    // Touches are passed on, so that the list and the buttons still get them.
    touchesOnStage(this, 2, Swallow::no);
    tickOnStage(this, &ChatView::onEnterFrame);
    observeOnStage(this, ChatController::updated, &ChatView::updateChat);
    observeOnStage(this, LogInData::renewed, &ChatView::onDataRenewed);
    observeOnStage(this, InputFieldMultiLine::lineAdded, &ChatView::onAddlineEvent);
    observeOnStage(this, InputFieldMultiLine::textChanged, &ChatView::onEditTextEvent);
    observeOnStage(this, closeEvent, &ChatView::popupCloseEvent);
    return true;
}

void ChatView::fitWindow()
{
    const Size window = Director::shared()->getWinSize();
    const Size area = byScreen(window, Size(640, 852));
    // Measured before the background is resized below, or it would come out as 0. A layout of 852
    // in an area of 960 gives a growth of 108, which the list and the loading text take up.
    const float growth = area.height - m_buildBG->getContentSize().height;
    m_buildBG->setContentSize({area.width + 2, area.height});
    m_bg->setContentSize({area.width + 2, area.height});
    m_noticeBG1->setPreferredSize({area.width, m_noticeBG1->getPreferredSize().height});
    m_noticeBG2->setScaleX(area.width / m_noticeBG2->getContentSize().width);
    m_noticeBG2->setPositionX(area.width / 2);
    setContentSize(window);

    if (m_chatType == ChatInfo::commentBoard)
    {
        // Without tabs their height goes to the list as well: with a growth of 108 it becomes 218
        // higher.
        constexpr float tabHeight = 110;
        m_tabNode->setVisible(false);
        m_bg->setContentSize(byScreen(Size(640, 1136), Size(640, 1146)));
        m_bg->setPositionY(byScreen(-89.1f, -79.1f));
        m_infoList->growBy(0, tabHeight);
    }
    m_infoList->growBy(0, growth);
    m_loadingMoreText->setString(localText("105502"));
    m_loadingMoreText->setVisible(false);
    // The place of the text at rest, from which onScroll moves it and to which it returns.
    m_loadingTextY = m_loadingMoreText->getPositionY() + growth;
    m_loadingMoreText->setPositionY(m_loadingTextY);
    CCCommonUtils::setButtonTitle(m_sendBtn, localText("105302"));
    m_sendBtn->setTouchPriority(0);
    m_editBaseY = m_editBGNode->getPositionY();
}

void ChatView::addInput()
{
    const bool hasStateButton = m_chatType == ChatInfo::kingdomChat && chat()->getIsNoticeOpen();
    m_btnState->setVisible(hasStateButton);
    // Alone, the field is 460 wide from 0. Beside the button it starts at 80 and is 360 wide, so
    // it ends at 440.
    m_inputField = addChatInput(m_editNode, hasStateButton ? narrowInput : wideInput);
    m_inputField->setPositionX(hasStateButton ? stateButtonWidth : 0);
}

void ChatView::addTable()
{
    // Count, cells and sizes are asked for anew on each reload, so the table survives a change of
    // channel.
    m_tableView = ListView::in(
        m_infoList, {640, rowHeight}, [this] { return messages().size(); },
        [this](int i) { return chatCell(m_tableView, m_chatType, i, m_allianceId); });
    m_tableView->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_tableView->onScroll([this] { onScroll(); });
    m_tableView->setTouchPriority(1);
    // Counted in full rows with a time line: an area of 700 holds 5. showNewest needs the number,
    // so it is set first.
    m_visibleRows = static_cast<int>(m_infoList->getContentSize().height / rowHeight);
    m_tableView->reloadData();
    showNewest();
    m_tableBaseY = m_tableView->getPositionY();
    m_tableBaseSize = m_tableView->getViewSize();
}

bool ChatView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_btnState, m_sendBtn, m_editNode, m_countryBtn, m_unionBtn, m_infoList, m_buildBG, m_bg,
                 m_editBg, m_editBGNode, m_inputNum, m_touchEditNode, m_loadingMoreText, m_tabNode,
                 m_noticeBGNode, m_noticeBG1, m_noticeBG2, m_noticeTxtNode);
}

ControlHandler ChatView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onChangeState", &ChatView::onChangeState)
        .does("onPostBtnClick", &ChatView::onPostBtnClick)
        .does("onUnionClick", &ChatView::onUnionClick)
        .does("onCountryClick", &ChatView::onCountryClick);
}

void ChatView::onEnter()
{
    PopupBaseView::onEnter();
    post(PopupViewController::popupIn);
    // There is no history to ask for without an alliance, so the player sees the prompt to join
    // one.
    if (m_chatType == ChatInfo::allianceChat && !player().isInAlliance())
    {
        m_tableView->reloadData();
        showJoinAlert();
        showJointxt(true);
    }
    else if (m_chatType != ChatInfo::commentBoard)
        askForHistory();
    else if (m_filledBoard != this) // another was opened on top of it
    {
        // The shared list holds the comments of the other board now, so it is emptied and this
        // board's comments are asked for again.
        chat()->m_commentList.clear();
        m_tableView->reloadData();
        askForComments();
    }
}

void ChatView::onExit()
{
    unschedule(&ChatView::reload);
    // Goes with the unschedule above. If it stayed true, updateChat would think a reload was still
    // coming and would not schedule another.
    m_isReloading = false;
    GameController::getInstance()->removeWaitInterface();
    post(PopupViewController::popupOut);
    setSceneDown();
    if (player().isInAlliance())
        UIComponent::getInstance()->changeChatChannel(m_chatType);
    PopupBaseView::onExit();
}

// Channels

void ChatView::onUnionClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_chatType != ChatInfo::kingdomChat)
        return;
    // Comes first, as it reloads the table for the new channel. The prompt is then laid over the
    // empty list.
    chooseChannel(ChatInfo::allianceChat);
    if (!player().isInAlliance())
    {
        showJoinAlert();
        showJointxt(true);
    }
    m_noticeBGNode->setVisible(false);
    m_btnState->setVisible(false);
    // With notices open the field was narrowed for the state button, so it gets its full width
    // back, and the newest message is shown again after the change.
    if (chat()->getIsNoticeOpen())
    {
        resizeInput(false);
        showNewest();
    }
}

void ChatView::onCountryClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_chatType != ChatInfo::allianceChat)
        return;
    // Takes away the prompt that the alliance tab may have left on the list.
    showJointxt(false);
    chooseChannel(ChatInfo::kingdomChat);
    const bool isNoticeOpen = chat()->getIsNoticeOpen();
    m_btnState->setVisible(isNoticeOpen);
    if (isNoticeOpen)
        resizeInput(true);
    else
        m_noticeBGNode->setVisible(false);
}

void ChatView::chooseChannel(int channel)
{
    // Everything below reads the channel, so it changes first. showNewest comes after the reload,
    // because the end of the list depends on the new rows.
    m_chatType = channel;
    askForHistory();
    m_tableView->reloadData();
    markTab();
    showNewest();
}

void ChatView::markTab()
{
    // The tab of the open channel is disabled and the other can be tapped.
    m_countryBtn->setEnabled(m_chatType != ChatInfo::kingdomChat);
    m_unionBtn->setEnabled(m_chatType == ChatInfo::kingdomChat);
}

void ChatView::needHistory()
{
    // A list that already has messages is not asked for again.
    m_needCountryHistory = chat()->m_countryList.empty();
    m_needAllianceHistory = chat()->m_allianceList.empty();
}

/** The messages of before have gone with the gap that followed them. */
void ChatView::onDataRenewed(RefObject* /*object*/)
{
    if (m_chatType == ChatInfo::commentBoard)
        return;
    // Has to come before askForHistory, which has used up the marks of the first time.
    needHistory();
    askForHistory();
    updateChat(nullptr);
}

/** Once for each channel. */
void ChatView::askForHistory()
{
    // The mark is taken last, and only if the other conditions hold. A player who opens the
    // alliance tab without an alliance keeps it, and the history is still asked for once he has
    // joined.
    if (m_chatType == ChatInfo::kingdomChat && std::exchange(m_needCountryHistory, false))
        chat()->sendRequestChat(m_chatType);
    else if (m_chatType == ChatInfo::allianceChat && player().isInAlliance() &&
             std::exchange(m_needAllianceHistory, false))
        chat()->sendRequestChat(m_chatType);
}

void ChatView::showJoinAlert()
{
    if (player().isFirstJoinAlliance != 0 && !player().isInAlliance())
        openPopup(AlertAddAllianceView::create());
}

void ChatView::showJointxt(bool show)
{
    // Removed first in either case, so that showing the prompt twice does not put two on the list.
    m_infoList->removeChildByTag(promptTag);
    if (!show)
        return;
    Node* prompt = Node::create();
    prompt->setPosition(m_infoList->getContentSize().width / 2, m_infoList->getContentSize().height / 2);
    CCLabelQJ* text = CCLabelQJ::create(localText("E100068"), 24, {400, 0}, HorizontalAlignment::center,
                                        VerticalAlignment::center);
    text->setColor({77, 37, 0});
    text->setPosition(0, 100);
    prompt->addChild(text);
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    CCCommonUtils::setButtonTitle(button, localText("115020"));
    button->setPreferredSize({244, 74});
    button->setPosition(0, -50);
    button->addTargetWithActionForControlEvents(this, &ChatView::onJoinClick, ControlEvent::touchUpInside);
    prompt->addChild(button);
    m_infoList->addChild(prompt, 0, promptTag);
}

void ChatView::onJoinClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openAllianceFinder();
}

// The list

ChatInfos& ChatView::messages() const
{
    return chat()->messagesOf(m_chatType);
}

Size ChatView::sizeOfRow(int index) const
{
    ChatInfos& all = messages(); // all rows are measured with each message that comes
    ChatInfo& message = all[index];
    // Fractions are cut off before the height is compared and added.
    const float textHeight = std::trunc(ChatCell::textHeight(message));
    float height = rowHeight;
    // Text higher than the base makes the row grow by what exceeds 45, or 50 in the alliance chat.
    // A long text of 100 gives 130 + 55 = 185 in the kingdom and 180 in the alliance.
    if (textHeight > ChatCell::baseTextHeight)
        height += textHeight - (m_chatType == ChatInfo::allianceChat ? 50 : 45);
    const bool hasTime = message.showTextReady && !message.showText.empty();
    // A row drops its time line if it follows the previous message closely and has no text of its
    // own for that line: 185 becomes 155. The first row has no message before it and keeps the
    // line; the test for index 0 also keeps the lookup inside the list.
    if (index > 0 && !hasTime && message.time - all[index - 1].time < chat()->m_timeLabelInterval)
        height -= timeHeight;
    return {640, height};
}

/** Where there are more than fit. */
void ChatView::showNewest()
{
    // With room for 5 rows, 5 messages stay at the top and a sixth makes the list go to its end.
    m_isAtBottom = std::ssize(messages()) > m_visibleRows;
    if (m_isAtBottom)
        m_tableView->setContentOffset(m_tableView->maxContainerOffset());
}

/** However many messages come with a frame, the list is laid out once. */
void ChatView::updateChat(RefObject* /*object*/)
{
    LOG_INFO("ChatView::updateChat()");
    // Undoes what onScroll has locked while it waited for older messages: the next request, the
    // loading text and the touches on the list.
    m_canRequestHistory = true;
    m_loadingMoreText->setVisible(false);
    m_tableView->setTouchEnabled(true);
    if (!std::exchange(m_isReloading, true))
        scheduleOnce(&ChatView::reload, 0);
}

/** Who reads the newest stays with it, and so does who reads older ones. */
void ChatView::reload(float /*seconds*/)
{
    m_isReloading = false;
    if (player().isInAlliance())
        showJointxt(false);
    const Point offset = m_tableView->getContentOffset();
    // Has to be read before the reload, which moves the end. The comparison is exact, so a list
    // that is even slightly above its end counts as one where older messages are read.
    const bool wasAtEnd = offset.y == m_tableView->maxContainerOffset().y;
    m_tableView->reloadData();
    // The second case is the list that outgrows its area for the first time; it goes to the end
    // though it was not there.
    if (wasAtEnd || (!m_isAtBottom && std::ssize(messages()) > m_visibleRows))
    {
        m_tableView->setContentOffset(m_tableView->maxContainerOffset());
        m_isAtBottom = true;
    }
    else if (m_isAtBottom) // a pull that brought nothing is over
        m_tableView->setContentOffset({offset.x, std::max(offset.y, m_tableView->minContainerOffset().y)});
}

/** Only the alliance's older messages are fetched by pulling the list down. */
void ChatView::onScroll()
{
    constexpr float labelHeight = 30;
    constexpr float farthestPull = 80;
    constexpr float pause = 5;
    m_loadingMoreText->setPositionY(m_loadingTextY);
    if (m_chatType == ChatInfo::kingdomChat)
    {
        m_loadingMoreText->setVisible(false);
        return;
    }
    const float y = m_tableView->getContentOffset().y;
    const float top = m_tableView->minContainerOffset().y;
    // How far the list is pulled down beyond its top; negative while it is scrolled further down.
    const float pull = top - y;
    if (pull > labelHeight)
        m_loadingMoreText->setPositionY(m_loadingTextY - (pull - labelHeight));
    // Low rows that do not fill the list stand as far from its top when the newest are shown.
    const bool isPulled = m_tableView->isDragging() && pull > labelHeight && m_lastOffsetY > y;
    const bool hasMore = chat()->m_hasMoreAlliance && player().isInAlliance();
    if (isPulled && m_canRequestHistory && hasMore)
    {
        // Closed before the request goes out, so that further scrolling does not send it again. It
        // opens after 5 seconds, or earlier when updateChat runs.
        m_canRequestHistory = false;
        scheduleOnce(&ChatView::reSetRequest, pause);
        LOG_INFO("request data from server");
        if (m_chatType == ChatInfo::allianceChat)
        {
            // The list is held at a pull of 80 at most while the messages are fetched: one of 100
            // is set back to 80.
            if (pull > farthestPull)
                m_tableView->setContentOffset({0, top - farthestPull});
            m_loadingMoreText->setVisible(true);
            request(this, chat()->olderMessages(m_chatType)).waitOnScreen().send();
            // updateChat turns the touches on again, and the next touch in ccTouchBegan the
            // bouncing.
            m_tableView->setTouchEnabled(false);
            m_tableView->setBounceable(false);
        }
    }
    else
        m_loadingMoreText->setVisible(false);
    // Kept for the next call, where a pull counts only while the offset is still falling.
    m_lastOffsetY = y;
}

void ChatView::reSetRequest(float /*seconds*/)
{
    m_canRequestHistory = true;
}

// Touches

bool ChatView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    LOG_INFO(isTouchInside(m_inputField, touch) ? "isTouchInside" : "isTouchInside false");
    // onScroll turns this off when it asks for older messages; without it the list could not be
    // pulled again.
    m_tableView->setBounceable(true);
    return true;
}

void ChatView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    setSceneDown();
}

void ChatView::sendMessage(const std::string& /*text*/)
{
    LOG_INFO("ChatView::sendMessage");
}

void ChatView::onBackPressed()
{
    LOG_INFO("ChatView::onBackPressed");
}
