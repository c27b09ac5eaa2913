/*
 * Shows a conversation or a chat room as a list with an input field below and sends what is
 * written there. setData turns the thread's messages into the rows of m_data, and refresh hands
 * them to the table when the thread or the keyboard changes. Pulling the list beyond its upper end
 * leads through the touch handlers to sendReloadMoreMail, which asks for older messages;
 * refreshAddList then takes them in. On leaving, onExit writes the unsent text into the thread,
 * and the destructor later uses it to decide whether the thread stays in the store.
 */
#include "view/popup/mail/MailDialogView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/ScalarIn.h"
#include "Ext/Utf8Utils.h"
#include "Net/command/ChatRoomCommands.h"
#include "Net/command/MailReadCommands.h"
#include "Net/command/MailSendCommands.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/Touch.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/NameAndPortrait.h"
#include "model/StoredMails.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/MailDialogCell.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/Draft.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr int pageSize = 10;
constexpr int quietTime = 300; // seconds between two messages without a date

MailController* mails()
{
    return MailController::getInstance();
}

int shownHeight(Node* node)
{
    return node ? static_cast<int>(node->getContentSize().height) : 0;
}
} // namespace

MailDialogView* MailDialogView::create(MailInfo* thread)
{
    return createWith<MailDialogView>(&MailDialogView::init, thread);
}

/** A conversation of which the box knows nothing is forgotten, unless the player has left a text in it. */
MailDialogView::~MailDialogView()
{
    // The thread is null if init was given none. The store is touched only if it still holds this
    // very record, so another one under the same uid stays. The unsent text was put there by
    // onExit.
    if (m_mailInfo && m_mailInfo->isBegunHere() && m_mailInfo->unsentText.empty() &&
        storedMail(m_mailInfo->uid) == m_mailInfo)
        takeStoredMail(m_mailInfo->uid);
}

bool MailDialogView::init(MailInfo* thread)
{
    if (!thread)
        return false;
    PopupBaseView::init();
    m_mailInfo = thread;
    setIsHDPanel(true);
    const Size window = isHD() ? Size(640, 852) : Director::shared()->getWinSize();
    if (Node* root = loadLayout(this, "MailDialogView"))
        root->setContentSize(window);
    // The height has to be read before the background is resized, since the list grows by the
    // difference: from 800 to 852 it gains 52.
    const int height = shownHeight(m_buildBG);
    m_buildBG->setContentSize({window.width + 2, window.height});
    m_bg->setContentSize({window.width + 2, window.height});
    growDownward(m_infoList, static_cast<float>(shownHeight(m_buildBG) - height));
    CCCommonUtils::setButtonTitle(m_sendBtn, localText("105302"));

    m_editBox = InputFieldMultiLine::create({460, 60}, "UI_Alliance_TextBox.png", 24);
    m_editBox->setAnchorPoint({0, 0});
    m_editBox->setLineNumber(2);
    m_editBox->setFontColor({0, 0, 0});
    m_editBox->setSwallowsTouches(true);
    m_editBox->setMoveFlag(true);
    m_editBox->setTouchPriority(1);
    m_editNode->addChild(m_editBox);
    // Needs the finished field and the thread, from which the draft's key is made.
    m_draft = Draft::in(m_editBox, placeOfDraft());

    // These functions read m_data whenever the table asks, so setData has to run before each
    // reload.
    m_tableView = ListView::in(
        m_infoList, {640, 130}, [this] { return m_data.size(); },
        [this](int i) { return m_tableView->cell<MailDialogCell>(m_data[i], m_mailInfo, i); });
    m_tableView->setCellSizes([this](int i) { return sizeOfRow(i); });
    m_tableView->setTouchPriority(1);
    m_titleText->setString(titleOfThread());
    m_titleText->setVisible(false);
    // The two buttons leave the layout here; onEnter puts them into the title bar that all popups
    // share.
    for (Node* button : partsOf(m_unSaveBtn, m_addSaveBtn))
    {
        button->removeFromParent();
        button->setPosition(byScreen(600, 1440), byScreen(-40, -96));
    }

    // The field's notices are among them so that the list can move to its end when the keyboard
    // opens.
    for (const char* notice : {MailController::conversationChange, MailController::mailListDelete,
                               InputFieldMultiLine::opened, InputFieldMultiLine::closed})
        observeOnStage(this, notice, &MailDialogView::refresh);
    observeOnStage(this, MailController::mailListAdd, &MailDialogView::refreshAddList);
    touchesOnStage(this, -2, Swallow::no);
    // Stands last because it uses the table, the field and the buttons.
    refresh(nullptr);
    return true;
}

bool MailDialogView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sendBtn, m_editNode, m_titleText, m_infoList, m_buildBG, m_bg, m_editBg, m_unSaveBtn,
                 m_addSaveBtn);
}

ControlHandler MailDialogView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onPostBtnClick", &MailDialogView::onPostBtnClick)
        .does("onAddSaveClick", &MailDialogView::onAddSaveClick);
}

void MailDialogView::onEnter()
{
    PopupBaseView::onEnter();
    setTitleName(titleOfThread());
    for (Node* button : partsOf(m_unSaveBtn, m_addSaveBtn))
    {
        button->setScale(byScreen(1, 2));
        UIComponent::getInstance()->m_inUiTitle->addChild(button);
    }
}

void MailDialogView::onExit()
{
    // The title bar does not belong to this popup, so the buttons would otherwise stay there after
    // it has closed.
    for (Node* button : partsOf(m_unSaveBtn, m_addSaveBtn))
        button->removeFromParent();
    readDialogContent();
    PopupBaseView::onExit();
}

std::string MailDialogView::titleOfThread() const
{
    constexpr size_t letters = 36;
    const std::string title =
        plainLine(nameWithAlliance(m_mailInfo->alliance, m_mailInfo->fromName), letters);
    // Only players who aren't moderators themselves see the mark and the language of the
    // moderator.
    if (!MailType::isModerator(m_mailInfo->type) || player().isMOD())
        return title;
    return "[Mod] " + title + " [" + getModLangeage(m_mailInfo->modLanguage) + "]";
}

/** A room's record bears the uid of the player who wrote there first. */
std::string MailDialogView::placeOfDraft() const
{
    // Rooms are tested first: if the player was the first to write in one, the next test would
    // take it for a letter to the alliance.
    if (m_mailInfo->type == MailType::chatRoom)
        return "room_" + m_mailInfo->chatRoomId;
    if (m_mailInfo->fromUid == player().uid)
        return "letterToAlliance_" + player().allianceInfo.uid;
    return (MailType::isModerator(m_mailInfo->type) ? "moderator_" : "player_") + m_mailInfo->fromUid;
}

std::string MailDialogView::getModLangeage(const std::string& code)
{
    constexpr struct
    {
        const char* code;
        const char* text;
    } languages[] = {{"en", "102913"},     {"fr", "102917"}, {"de", "102919"}, {"ru", "102920"},
                     {"ko", "102921"},     {"th", "102935"}, {"ja", "102928"}, {"pt", "102918"},
                     {"es", "102916"},     {"tr", "102936"}, {"id", "102941"}, {"zh-Hant", "102915"},
                     {"zh-Hans", "102914"}};
    for (const auto& language : languages)
        if (code == language.code)
            return localText(language.text);
    // An unknown code gets the name of the first entry, so "en" has to stay in front.
    return localText(languages[0].text);
}

// The list

void MailDialogView::setData()
{
    m_data.clear();
    const std::vector<MailDialogInfo*> messages = m_mailInfo->messages();
    // The thread holds only what has been loaded so far. With 10 of 25 messages held, the
    // placeholder becomes row 0 and the messages follow from row 1.
    m_hasMore = std::ssize(messages) < m_mailInfo->totalNum;
    if (m_hasMore)
        m_data.emplace_back(MailDialogInfo::create())->type = MailDialogCell::loadMore;
    const MailDialogInfo* dated = nullptr;
    for (MailDialogInfo* message : messages)
    {
        // The distance is counted from the last message with a date, not from the one before. Of
        // messages at 0, 200 and 400 seconds the first and the third get a date.
        message->showTime = !dated || message->createTime > dated->createTime + quietTime;
        if (message->showTime)
            dated = message;
        m_data.emplace_back(message);
    }
}

Size MailDialogView::sizeOfRow(int index) const
{
    constexpr int placeholder = 50;
    constexpr int oneLine = 82;
    const MailDialogInfo* message = m_data[index];
    if (message->type == MailDialogCell::loadMore)
        return {640, placeholder};
    const int languageButton = MailDialogCell::isOwn(message) ? 0 : 50;
    // For another's text 34 high this is 34 + 50 + 48 = 132, which is 50 above one line, so the
    // row is 180 high, or 230 with a date. An own message of that height takes 130 or 180.
    const int bubble = MailDialogCell::textHeight(message) + languageButton + 48;
    return Size(640, (message->showTime ? 180 : 130) + std::max(bubble - oneLine, 0));
}

void MailDialogView::refresh(RefObject* /*object*/)
{
    // One that the log-in data didn't tell of begins anew in the store, with its next message.
    MailInfo* stored = storedConversation(m_mailInfo->fromUid, MailType::isModerator(m_mailInfo->type));
    // A room keeps its record, because its fromUid is that of a single writer and could lead to
    // the private conversation with that player.
    if (stored && m_mailInfo->type != MailType::chatRoom)
        m_mailInfo = stored;
    m_unSaveBtn->setVisible(m_mailInfo->save == 0);
    m_addSaveBtn->setVisible(m_mailInfo->save != 0);
    setData();
    m_tableView->reloadAtSameOffset(); // at first that is the end
    if (m_editBox->getIsEditing())
        m_tableView->setContentOffset(m_tableView->maxContainerOffset()); // above the keyboard
}

/** They stand above those on the screen, which stay where they are. */
void MailDialogView::refreshAddList(RefObject* count)
{
    setData();
    // The sign goes away even if nothing came. With a count of 0 no rows were added, and the table
    // is left as it is.
    m_loading.remove();
    if (numberIn(count) != 0)
        m_tableView->reloadAtSameOffset();
}

bool MailDialogView::isPulledDeep()
{
    constexpr float deep = 30;
    // The list's upper end is its smallest offset, so pulling further makes the offset smaller
    // still. With an end at -400, anything below -430 is deep enough.
    return m_tableView->getContentOffset().y < std::trunc(m_tableView->minContainerOffset().y - deep);
}

bool MailDialogView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Undoes what ccTouchEnded switched off for the last page.
    m_tableView->setBounceable(true);
    return m_hasMore;
}

void MailDialogView::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    if (!m_hasMore)
        return;
    const float top = m_tableView->minContainerOffset().y;
    // At its upper end the list follows the finger by a fifth of the way. A pull of 200 downward
    // gives 40 beyond the end, enough for isPulledDeep; one of 100 gives only 20.
    if (top >= m_tableView->getContentOffset().y)
        m_tableView->setContentOffset({0, top + (touch->getLocation().y - touch->getStartLocation().y) / 5});
    // While there is more to load, row 0 is the placeholder. It may be out of sight, in which case
    // there is no cell to colour.
    Node* row = isPulledDeep() ? m_tableView->shownCell(0) : nullptr;
    if (auto* label =
            row ? dynamic_cast<CCLabelQJ*>(row->getChildByTag(MailDialogCell::loadMoreTag)) : nullptr)
    {
        label->setVisible(true);
        label->setColor({23, 8, 1});
    }
}

void MailDialogView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // A page already on its way must not be asked for twice, as both requests would name the same
    // number of held messages.
    if (!m_hasMore || m_isLoadingPage || !isPulledDeep())
        return;
    m_loading.spinIn(m_infoList);
    m_tableView->setBounceable(false);
    scheduleOnce(&MailDialogView::sendReloadMoreMail, 0);
}

void MailDialogView::sendReloadMoreMail(float /*seconds*/)
{
    m_loading.remove();
    // The number of messages held tells the server where the next page begins. It is taken from
    // the thread, because m_data also counts the placeholder.
    const int held = static_cast<int>(m_mailInfo->messages().size());
    request(this, new MailDialogReadBatchCommand(m_mailInfo->fromUid, m_mailInfo->uid, held, pageSize))
        .spinIn(m_infoList)
        .sets(m_isLoadingPage)
        .send();
}

// Writing

void MailDialogView::onPostBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The text is copied before the field is emptied. The keyboard is closed and opened again so
    // that the player can go on writing.
    const std::string text = m_editBox->getText();
    m_editBox->setText("");
    sendMessage(text);
    m_editBox->closeIME();
    m_editBox->openIME();
}

void MailDialogView::sendMessage(const std::string& text)
{
    constexpr int titleLetters = 10;
    // Has to come before the test for the alliance below, for the reason given at placeOfDraft.
    // Room messages have no title, and without a room id nothing is sent.
    if (m_mailInfo->type == MailType::chatRoom)
    {
        if (!m_mailInfo->chatRoomId.empty())
            m_draft->send(text, new SendChatRoomMsgCommand(text, m_mailInfo->chatRoomId, ""), this);
        return;
    }
    // A mail needs a title, so it gets the beginning of its text: "Hello everyone" becomes "Hello
    // ever...", while a text of ten letters or fewer is used whole.
    const std::string title = Utf8Utils::strlen(text.c_str()) > titleLetters
                                  ? Utf8Utils::utf8sub(text.c_str(), 0, titleLetters) + std::string("...")
                                  : text;
    // A thread that bears the player's own uid is the one for letters to the alliance.
    const bool isToAlliance = m_mailInfo->fromUid == player().uid;
    const std::string toName = isToAlliance ? localText("105564") : m_mailInfo->fromName;
    m_mailInfo->unsentText.clear();
    // Checked before the command is made, so an incomplete mail creates nothing.
    if (!MailSendCommand::isComplete(toName, text))
        return;
    auto* command = new MailSendCommand(toName, title, text, isToAlliance ? player().allianceInfo.uid : "",
                                        m_mailInfo->uid, m_mailInfo->messages().empty(), m_mailInfo->type, "",
                                        true, "", "");
    m_draft->send(text, command, this);
}

// Saving and reading

void MailDialogView::onAddSaveClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_mailInfo->messages().empty())
        return;
    // Any value other than 1 becomes 1. The record changes at once, without waiting for the
    // server's answer.
    m_mailInfo->save = m_mailInfo->save == 1 ? 0 : 1;
    if (m_mailInfo->type != MailType::chatRoom) // the server would save a conversation instead
    {
        auto* command = new MailDialogSaveCommand(m_mailInfo->fromUid, m_mailInfo->save,
                                                  MailThreadCommand::conversation, m_mailInfo->uid);
        command->sendAndRelease();
    }
    CCCommonUtils::flyHint("quest_icon_1.png", "", localText(m_mailInfo->save == 1 ? "105575" : "105576"));
    m_unSaveBtn->setVisible(m_mailInfo->save == 0);
    m_addSaveBtn->setVisible(m_mailInfo->save != 0);
}

void MailDialogView::readDialogContent()
{
    // The text has to be stored before the controller is told, and before the destructor looks at
    // it.
    m_mailInfo->unsentText = m_editBox->getText();
    mails()->exitMailDialog(m_mailInfo);
}
