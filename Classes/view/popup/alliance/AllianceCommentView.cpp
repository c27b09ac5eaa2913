/*
 * Runs an alliance's comment board: it fetches the comments, lists them and sends new ones. The
 * rows come from ChatController's comment list, which outlives the popup; getServerData fills it
 * and callBackSuccess appends to it. After an append, ChatController::updated leads to updateChat,
 * which reloads the table and decides where it scrolls. Text arrives either from the input box
 * through onPostBtnClick or from the shell through sendMessage, and both ask mayPost before they
 * call post.
 */
#include "view/popup/alliance/AllianceCommentView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceCommentCommands.h"
#include "Net/command/CommandBase.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/chat/ChatBoard.h"
#include "view/popup/chat/ChatCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>

namespace
{
// Goes to the row builder and into every comment that is added here; the two have to agree.
constexpr int commentBoard = 3;
// Height of a row with its time and a text of one line; sizeOfRow works from it.
constexpr float rowHeight = 130;
constexpr int longestComment = 500;

// A reference to the controller's own list, so that each change here is a change to the shared
// one.
ChatInfos& comments()
{
    return ChatController::getInstance()->m_commentList;
}
} // namespace

AllianceCommentView* AllianceCommentView::create(const std::string& allianceId)
{
    return createWith<AllianceCommentView>(&AllianceCommentView::init, allianceId);
}

bool AllianceCommentView::init(const std::string& allianceId)
{
    m_allianceId = allianceId;
    PopupBaseView::init();
    Node* root = CCBLoadFile("AllianceCommentView", this, this);
    if (!root)
        return false;
    setTitleName(localText("105007"));
    root->setContentSize(Director::shared()->getWinSize());
    // Has to come before addTable, which takes the table's size and the number of fitting rows
    // from the list node as grown here.
    fitWindow();
    addInput();
    // The list may still hold the comments of an earlier opening, perhaps those of another
    // alliance.
    comments().clear();
    ChatController::getInstance()->m_touchedIndex = 0;
    addTable();

    touchesOnStage(this, 2, Swallow::no);
    tickOnStage(this, &AllianceCommentView::onEnterFrame);
    observeOnStage(this, ChatController::updated, &AllianceCommentView::updateChat);
    observeOnStage(this, InputFieldMultiLine::textChanged, &AllianceCommentView::onEditTextEvent);
    observeOnStage(this, closeEvent, &AllianceCommentView::popupCloseEvent);
    request(this,
            new GetAllianceCommentsCommand(allianceId, 1, LocalController::shared()->getLanguageFileName()))
        .then(&AllianceCommentView::getServerData);
    return true;
}

void AllianceCommentView::fitWindow()
{
    const Size window = Director::shared()->getWinSize();
    // Measured before the background is resized, since afterwards the difference would be 0. A
    // background 852 high in a window of 1136 gives 284, by which the list grows and the loading
    // text moves.
    const float growth = window.height - m_buildBG->getContentSize().height;
    m_buildBG->setContentSize({window.width + 2, window.height});
    m_bg->setContentSize({window.width + 2, window.height});
    setContentSize(window);
    m_infoList->growBy(0, growth);
    m_loadingMoreText->setString(localText("105502"));
    m_loadingMoreText->setVisible(false);
    m_loadingMoreText->moveBy(0, growth);
    CCCommonUtils::setButtonTitle(m_sendBtn, localText("115929"));
    m_editBgY = m_editBGNode->getPositionY();
}

void AllianceCommentView::addInput()
{
    m_input = addChatInput(m_editNode, {460, 60});
    m_input->setText(ChatController::getInstance()->m_inputText);
}

void AllianceCommentView::addTable()
{
    m_table = ListView::in(
        m_infoList, {640, rowHeight}, [] { return comments().size(); },
        [this](int i) { return chatCell(m_table, commentBoard, i, ""); });
    m_table->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_table->setTouchPriority(1);
    m_table->reloadData();
    // Rounded down: a list 1000 high holds 7 rows of 130. updateChat compares the number of
    // comments with it.
    m_rowsFit = static_cast<int>(m_infoList->getContentSize().height / rowHeight);
    // The resting place and size, to which onPostBtnClick returns the table.
    m_tableY = m_table->getPositionY();
    m_tableViewSize = m_table->getViewSize();
}

bool AllianceCommentView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sendBtn, m_editNode, m_infoList, m_buildBG, m_bg, m_editBg, m_editBGNode, m_inputNum,
                 m_touchEditNode, m_loadingMoreText);
}

ControlHandler AllianceCommentView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onPostBtnClick", &AllianceCommentView::onPostBtnClick);
}

void AllianceCommentView::onEnter()
{
    PopupBaseView::onEnter();
    scheduleOnce(&AllianceCommentView::showNativeTextInput, 0.01f);
}

void AllianceCommentView::onExit()
{
    ::post(PopupViewController::popupOut);
    setSceneDown();
    // Taken off first, so that the shell's input no longer reports to a view that is leaving the
    // stage.
    ChatServiceGlintbox::setSendMessageListener(nullptr);
    // Read before the input is disabled and hidden; the next opening puts this text into its box.
    ChatController::getInstance()->m_inputText = ChatServiceGlintbox::getChatInputText();
    ChatServiceGlintbox::disableChatInputView();
    ChatServiceGlintbox::hideChatInputView();
    PopupBaseView::onExit();
}

// The board

void AllianceCommentView::getServerData(RefObject* result)
{
    // A reply without a list leaves the comments as they are.
    if (const auto* list = dynamic_cast<ValueArray*>(static_cast<NetResult*>(result)->getData()))
    {
        comments().clear();
        for (ValueDict* entry : recordsOf(list))
        {
            ChatInfo comment(entry);
            comment.type = commentBoard;
            // Turns the order round: a reply of a, b, c is listed as c, b, a. Its first entry thus
            // ends up last, where callBackSuccess also puts a new comment.
            comments().push_front(comment);
        }
    }
    m_table->reloadData();
}

/** Who reads the newest stays with it, and so does who reads older ones. */
void AllianceCommentView::updateChat(RefObject* /*object*/)
{
    m_loadingMoreText->setVisible(false);
    // Offset and end are compared before the reload, because new rows move the end.
    const Point offset = m_table->getContentOffset();
    const bool wasAtEnd = offset.y == m_table->maxContainerOffset().y;
    m_table->reloadData();
    // Jumps to the end for a reader who was there, and once for the first update with more
    // comments than fit, such as the eighth when 7 fit. After that jump, m_scrolledToEnd stays set
    // and a reader further up keeps the old offset.
    if (wasAtEnd || (!m_scrolledToEnd && std::ssize(comments()) > m_rowsFit))
    {
        m_table->setContentOffset(m_table->maxContainerOffset());
        m_scrolledToEnd = true;
    }
    else if (m_scrolledToEnd)
    {
        m_table->setContentOffset(offset);
    }
    m_table->setTouchEnabled(true);
}

Size AllianceCommentView::sizeOfRow(int index) const
{
    constexpr float oneLine = 60;
    constexpr float timeHeight = 30;
    const ChatInfo& comment = comments()[index];
    // A text up to 60 high fits the basic row; one of 100 makes it 130 + 40 = 170.
    float height = rowHeight + std::max(getTextDimension(comment.msg).height - oneLine, 0.0f);
    const bool hasTime = comment.showTextReady && !comment.showText.empty();
    // The time's 30 are saved when a comment follows the previous one within the interval and has
    // no time text ready, so the 170 above become 140. The first row has no predecessor and keeps
    // its time.
    if (index > 0 && !hasTime &&
        comment.time - comments()[index - 1].time < ChatController::getInstance()->m_timeLabelInterval)
        height -= timeHeight;
    return {640, height};
}

Size AllianceCommentView::getTextDimension(const std::string& text)
{
    // An empty text or a lone line break is measured by a sample word, so that it still has the
    // height of a line, while its width is given as 0.
    const bool isEmpty = text.empty() || text == "\n";
    const SystemLabel* label =
        SystemLabel::create(isEmpty ? "sample" : text, "Helvetica", 20, {isEmpty ? 0.0f : 470.0f, 0},
                            HorizontalAlignment::left, VerticalAlignment::top);
    return {isEmpty ? 0 : label->getContentSize().width, label->getContentSize().height};
}

// Writing

bool AllianceCommentView::mayPost() const
{
    if (m_secondsSincePost >= ChatController::getInstance()->m_chatInterval)
        return true;
    CCCommonUtils::flyText(localText("105307"));
    return false;
}

// This name hides the global post within the class, which is why notifications are sent with
// ::post.
void AllianceCommentView::post(const std::string& text)
{
    // The wait counts from the sending and not from the reply.
    m_secondsSincePost = 0;
    // Kept for callBackSuccess, which builds the new row from it.
    m_lastComment = text;
    request(this, new AllianceSendCommentCommand(m_allianceId, text,
                                                 LocalController::shared()->getLanguageFileName()))
        .then(&AllianceCommentView::callBackSuccess);
}

void AllianceCommentView::onPostBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Leaves before the box is emptied, so that a comment sent too early is not lost from it.
    if (!mayPost())
        return;
    post(m_input->getText());
    m_input->setText("");
    m_input->closeIME();
    m_input->openIME();
    // Table and input bar go back to where addTable and fitWindow found them.
    m_table->setPositionY(m_tableY);
    m_table->setViewSize(m_tableViewSize);
    m_editBGNode->setPositionY(m_editBgY);
}

void AllianceCommentView::sendMessage(const std::string& text)
{
    if (mayPost())
        post(text);
}

// Adds the comment from the player's own data instead of fetching the board again.
void AllianceCommentView::callBackSuccess(RefObject* /*result*/)
{
    ChatInfo comment;
    comment.senderUid = player().uid;
    comment.senderName = player().name;
    comment.senderPic = player().pic;
    comment.senderPicVer = player().picVer;
    if (player().isInAlliance())
        comment.asn = player().allianceInfo.abbr;
    comment.msg = m_lastComment;
    comment.type = commentBoard;
    comment.senderAllianceId = player().allianceInfo.uid;
    // Divided before the cast, so that it fits an int: 1700000000000 becomes 1700000000. sizeOfRow
    // subtracts such times from each other.
    comment.time = static_cast<int>(WorldController::getInstance()->getTime() / 1000);
    comments().push_back(comment);
    ::post(ChatController::updated);
}

void AllianceCommentView::onEditTextEvent(RefObject* count)
{
    // The notification brings the count along; 42 is shown as 42/500.
    if (count)
        m_inputNum->setString(textIn(count) + "/" + std::to_string(longestComment));
}

void AllianceCommentView::onEnterFrame(float /*seconds*/)
{
    // Adds one for each call, whatever time has passed, so the wait in mayPost is measured in
    // ticks.
    ++m_secondsSincePost;
}

// The shell's text input

void AllianceCommentView::showNativeTextInput(float /*seconds*/)
{
    ChatServiceGlintbox::setSendMessageListener(this);
    ChatServiceGlintbox::showChatInputView();
    ChatServiceGlintbox::enableChatInputView();
}

void AllianceCommentView::popupCloseEvent(RefObject* /*id*/)
{
    // A single popup left is taken to be this one with nothing over it, and only then does the
    // shell's input return.
    if (PopupViewController::getInstance()->getCurrViewCount() != 1)
        return;
    ChatServiceGlintbox::showChatInputView();
    ChatServiceGlintbox::enableChatInputView();
}

// Touches

bool AllianceCommentView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_table->setBounceable(true);
    // Claims the touch, without which ccTouchEnded would not be called.
    return true;
}

void AllianceCommentView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    setSceneDown();
}
