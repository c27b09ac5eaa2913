/*
 * Builds the page for writing a letter, founding a chat room with a first message, or sending a
 * gift. Both init paths run load first, which binds the layout, and then add the input fields and
 * their drafts. Text changes and picked recipients lead to updateBtnStatus, which decides whether
 * sending is possible. Sending branches into a room, a letter or a gift, each with its own flag
 * against repeats or mistaken replies. Drafts keep the typed text until it is sent or the player
 * closes the page, and get it back when sending fails.
 */
#include "view/popup/mail/MailWritePopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/Utf8Utils.h"
#include "Net/LogInData.h"
#include "Net/command/MailSendCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Unicode.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/MailType.h"
#include "model/ToolInfo.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/ChooseUserView.h"
#include "view/popup/mail/MailGiftView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/popup/store/ToolNumSelectView.h"
#include "view/shapes/Draft.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace
{
constexpr const char* fieldGround = "UI_Alliance_TextBox.png";
constexpr Color3B ink{63, 44, 27};
constexpr Color3B canSend{255, 255, 255};
constexpr Color3B cannotSend{90, 85, 81};

MailController* mails()
{
    return MailController::getInstance();
}

PopupViewController* popups()
{
    return PopupViewController::getInstance();
}

// The cut is estimated from the average letter width, less three letters for the dots. A text of
// 40 letters that is 600 wide, for a width of 300, gives 40 * 300 / 600 - 3 = 17 letters and "
// ...". An empty text has no width and returns early, so nothing is divided by zero; a very narrow
// field keeps no letters rather than a negative number.
std::string fitWidth(const std::string& text, float width)
{
    constexpr float fontSize = 24;
    CCLabelQJ* label = CCLabelQJ::create(text, fontSize);
    const float whole = label->getShownSize().width;
    if (whole <= width)
        return text;
    const int count = static_cast<int>(Utf8Utils::strlen(text.c_str()) * width / whole) - 3;
    return Utf8Utils::utf8sub(text.c_str(), 0, std::max(count, 0)) + std::string(" ...");
}
} // namespace

MailWritePopUpView* MailWritePopUpView::create(const std::string& toName, const std::string& /*title*/,
                                               const std::string& allianceId, const std::string& thanksUid)
{
    return createWith<MailWritePopUpView>(&MailWritePopUpView::initLetter, toName, allianceId, thanksUid);
}

MailWritePopUpView* MailWritePopUpView::createWithGift(const std::string& toName, int giftItemId,
                                                       int consumedItemId)
{
    return createWith<MailWritePopUpView>(&MailWritePopUpView::initWithGift, toName, giftItemId,
                                          consumedItemId);
}

// Both kinds

bool MailWritePopUpView::load()
{
    // Must come before addFields and addGift, because the layout binds the containers they fill.
    PopupBaseView::init();
    mails()->setChatRoomInfo("", "", ""); // what was composed elsewhere is none of this letter's
    setIsHDPanel(true);
    loadLayout(this, "MailWriteView");
    setTitleName(localText("105513"));
    float growth = 0;
    if (isHD())
    {
        // The HD panel takes only part of the extra height: 240 more give 100 here, with the
        // fraction cut off. The parts below follow by the same growth, so the frame and its
        // contents stay together.
        growth = std::trunc(getExtendHeight() / 2.4f);
        m_buildBG->growBy(0, growth);
    }
    else
        growth = stretchBG(m_buildBG);
    m_downNode->moveBy(0, -growth);
    for (Node* part : partsOf(m_bg, m_listNode, m_waitingNode))
        part->growBy(0, growth);
    m_waitingNode->moveBy(0, -growth / 2);
    m_nameText->setString(localText("105505"));
    m_contentText->setString(localText("105504"));

    observeOnStage(this, MailController::mailSent, &MailWritePopUpView::onCloseEvent);
    observeOnStage(this, InputFieldMultiLine::textChanged, &MailWritePopUpView::onUpdateStatusEvent);
    observeOnStage(this, ToolNumSelectView::giftChosen, &MailWritePopUpView::onUpdateStatusEvent);
    observeOnStage(this, "mail.room.name.refresh", &MailWritePopUpView::onRefreshName);
    observeOnStage(this, ChooseUserView::usersChosen, &MailWritePopUpView::onChoosePlayer);
    return true;
}

// Both inputs are created here, so this has to run before drafts are attached or updateBtnStatus
// reads the texts. Only the name field differs between the kinds of page; the content field is the
// same for both.
void MailWritePopUpView::addFields(const Size& nameSize, int nameLength)
{
    constexpr int fontSize = 24;
    m_nameInput = InputFieldMultiLine::create(nameSize, fieldGround, fontSize);
    m_nameInput->setMaxChars(nameLength);
    m_nameInput->setOnlySingleLine(true);
    m_nameInput->setLineNumber(1);
    m_nameInput->setPosition(0, -20);
    m_nameInput->setFontColor(ink);
    m_nameContainer->addChild(m_nameInput);

    m_contentInput = InputFieldMultiLine::create({475, 200}, fieldGround, fontSize);
    m_contentInput->setMaxChars(300);
    m_contentInput->setLineNumber(5);
    m_contentInput->setPosition(0, -200);
    m_contentInput->setFontColor(ink);
    m_contentContainer->addChild(m_contentInput);
}

// The button is square and acts when the finger is lifted inside it. The caller sets its place,
// beside the name field.
Button* MailWritePopUpView::addNameButton(const char* background, float size, ControlHandler handler)
{
    Button* button = Button::create(CCLoadSprite::createScale9Sprite(background));
    button->setPreferredSize({size, size});
    button->addTargetWithActionForControlEvents(this, handler, ControlEvent::touchUpInside);
    m_nameContainer->addChild(button);
    return button;
}

bool MailWritePopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sendBtn, m_closeBtn, m_titleContainer, m_contentContainer, m_nameContainer, m_downNode,
                 m_listNode, m_nodeContent, m_waitingNode, m_bg, m_buildBG, m_nameText, m_titleText,
                 m_contentText, m_sprMailIcon);
}

ControlHandler MailWritePopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &MailWritePopUpView::onCloseClick)
        .does("onSendClick", &MailWritePopUpView::onSendClick);
}

void MailWritePopUpView::onEnter()
{
    PopupBaseView::onEnter();
    mails()->getAllianceMember();
}

void MailWritePopUpView::updateBtnStatus()
{
    const bool isWritten = !m_nameInput->getText().empty() && !m_contentInput->getText().empty();
    // A gift page needs a chosen gift as well as both texts.
    const bool isReady = isWritten && (!isGift() || hasGift());
    m_sendBtn->setEnabled(isReady);
    m_sprMailIcon->setColor(isReady ? canSend : cannotSend);
    // The cell shows how many gifts will go out, but no more than the player owns: 5 chosen
    // members and 3 gifts show 3. Sending is still refused in that case, by askForGift.
    if (isReady && m_consumeItemId == ItemId::giftToMembers && m_chooseCount >= 1)
        m_giftCell->setItemCount(std::min(m_chooseCount, ownedGifts()));
}

void MailWritePopUpView::onUpdateStatusEvent(RefObject* /*object*/)
{
    // m_roomNames is the field's text as onRefreshName left it. Any other text means the name was
    // typed over, so the picked members are dropped and the next send is a letter instead of a
    // room.
    if (!m_roomNames.empty() && m_nameInput->getText() != m_roomNames) // he writes to somebody else
    {
        m_roomNames.clear();
        mails()->setChatRoomInfo("", "", "");
    }
    updateBtnStatus();
}

void MailWritePopUpView::onSendClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Picked room members take precedence over a gift or a letter.
    const bool isForRoom = !mails()->chatRoomMemberNames.empty();
    if (!isForRoom && isGift())
        return askForGift();
    // Set anew at every send, so that after a switch from a room to a letter the notification for
    // a room no longer closes the page by itself.
    m_isRoomAskedFor = isForRoom;
    if (isForRoom)
        mails()->createChatRoom(m_contentInput->getText());
    else if (!m_isLetterSent)
        sendLetter();
}

// The back key, a finished gift and a confirmed letter or room come through here too. The shared
// room choice is emptied so that it doesn't outlive the page, and the drafts go because closing
// means the text is no longer wanted.
void MailWritePopUpView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    mails()->setChatRoomInfo("", "", "");
    m_isSending = false;
    forgetDrafts();
    popups()->goBackPopupView();
}

/** An earlier letter, and a room that another player founds, are told in the same way. */
void MailWritePopUpView::onCloseEvent(RefObject* /*object*/)
{
    const bool isAsSent = m_isLetterSent && m_sentLetter == getLetter();
    if (isAsSent || m_isRoomAskedFor) // what has been changed since is another letter
        onCloseClick(nullptr, 0);
}

// A letter

bool MailWritePopUpView::initLetter(const std::string& toName, const std::string& allianceId,
                                    const std::string& thanksUid)
{
    if (!load())
        return false;
    m_allianceId = allianceId;
    m_thanksUid = thanksUid;
    // Inviting needs both the chat room feature and an alliance. The name field then gives up 65
    // of its width to the button, and takes 300 characters instead of 30, since it may show
    // several names.
    const bool canInvite = mails()->getChatRoomEnable() && player().isInAlliance();
    addFields(canInvite ? Size(410, 40) : Size(475, 40), canInvite ? 300 : 30);
    if (canInvite)
    {
        Button* invite = addNameButton("icon_add_mumber.png", 40, &MailWritePopUpView::onInvitePlayer);
        invite->setAnchorPoint({0, 0.5f});
        invite->setPosition(430, 0);
    }
    if (!toName.empty())
    {
        m_nameInput->setText(toName);
        // A letter to an alliance or one of thanks has a fixed recipient; otherwise a given name
        // is only a suggestion and can be changed.
        m_nameInput->setEnabled(allianceId.empty() && thanksUid.empty());
    }
    if (!thanksUid.empty())
        m_contentInput->setText(localText("101387"));
    // Each way of addressing has a draft of its own, so texts don't mix. For "Bob" without
    // alliance and thanks the content is kept under "letter_Bob__" and the name under
    // "letter_Bob___name".
    const std::string place = "letter_" + toName + "_" + allianceId + "_" + thanksUid;
    m_nameDraft = Draft::in(m_nameInput, place + "_name");
    m_contentDraft = Draft::in(m_contentInput, place);
    for (Draft* draft : {m_nameDraft, m_contentDraft})
        draft->endsWithPage();
    updateBtnStatus();
    return true;
}

// Name and text in one string, used only to compare the page with what was sent. A change in
// either makes it another letter.
std::string MailWritePopUpView::getLetter() const
{
    return m_nameInput->getText() + "\n" + m_contentInput->getText();
}

/** The title is the beginning of the text. */
void MailWritePopUpView::sendLetter()
{
    constexpr size_t longestTitle = 30; // bytes
    const std::string toName = m_nameInput->getText();
    const std::string text = m_contentInput->getText();
    if (!MailSendCommand::isComplete(toName, text))
        return;
    // A text of up to 30 bytes is its own title; with 31 or more, firstBytes is asked for 29.
    const std::string title = text.size() <= longestTitle ? text : firstBytes(text, longestTitle - 1);
    // Taken before the request goes out, so that whatever is typed while the reply is on its way
    // shows up as a difference in onLetterSent and onCloseEvent.
    m_sentLetter = getLetter();
    request(this, new MailSendCommand(toName, title, text, m_allianceId, "", false, MailType::sent,
                                      m_thanksUid, true, "", ""))
        .sets(m_isLetterSent)
        .waitOn(m_sendBtn)
        .orElse(&MailWritePopUpView::onLetterLost)
        .then(&MailWritePopUpView::onLetterSent);
}

/** A call may have closed the page meanwhile, which keeps the text. */
void MailWritePopUpView::onLetterSent(RefObject* /*result*/)
{
    // If the fields have changed since, the drafts now hold a new letter and must stay.
    if (m_sentLetter == getLetter())
        forgetDrafts();
}

void MailWritePopUpView::forgetDrafts()
{
    // Either may be null: a gift page has no draft for the name, and onRefreshName removes it for
    // a room.
    for (Draft* draft : {m_nameDraft, m_contentDraft})
        if (draft)
            draft->forget();
}

/** Who has closed the page meanwhile took the letter for sent. Another that he has begun stays as it is. */
void MailWritePopUpView::onLetterLost(RefObject* /*result*/)
{
    // A kept draft means that a new letter has been started; giving back the lost one would
    // overwrite it.
    if (m_contentDraft->isKept() || (m_nameDraft && m_nameDraft->isKept()))
        return;
    if (m_nameDraft)
        m_nameDraft->giveBack();
    // Needs no check for null, as initLetter creates it for each letter and nothing here removes
    // it.
    m_contentDraft->giveBack();
}

void MailWritePopUpView::onInvitePlayer(RefObject* /*sender*/, unsigned /*event*/)
{
    // An earlier choice is dropped before the selector opens, so that leaving it without a new one
    // doesn't found a room with the old members.
    mails()->setChatRoomInfo("", "", "");
    ChatServiceGlintbox::showMemberSelectorFrom2dx();
}

void MailWritePopUpView::onRefreshName(RefObject* /*object*/)
{
    constexpr size_t longest = 20; // letters
    const std::string& names = mails()->chatRoomMemberNames;
    if (names.empty())
        return;
    // Emptied before the field is set: if setText announces a change, onUpdateStatusEvent would
    // compare the new text with the old names and throw away the members just picked.
    m_roomNames.clear();
    m_nameInput->setText(plainLine(names, longest));
    // Read back from the field instead of taken from names, because the text was shortened and
    // onUpdateStatusEvent compares it with the field.
    m_roomNames = m_nameInput->getText();
    if (m_nameDraft) // they are no one player's name
    {
        m_nameDraft->forget();
        // The pointer is raw and the draft is a child of the field, so it is set to null as the
        // child goes; forgetDrafts and onLetterLost check for that.
        std::exchange(m_nameDraft, nullptr)->removeFromParent();
    }
    // Enabled directly, not by updateBtnStatus, so the room can be founded before a message is
    // written. The next change of text applies the usual conditions again.
    m_sendBtn->setEnabled(true);
    m_sprMailIcon->setColor(canSend);
}

// A gift

bool MailWritePopUpView::initWithGift(const std::string& toName, int giftItemId, int consumedItemId)
{
    useSheets(this, {11});
    if (!load())
        return false;
    // Needed by addGift, which hands it to the cell, and by all later choices between the kinds of
    // gift.
    m_consumeItemId = consumedItemId;
    Button* choose = addNameButton("button_dark.png", 70, &MailWritePopUpView::onChooseName);
    choose->setPosition(440, 0);
    Sprite* lens = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("search_icon.png"), 45);
    lens->setPosition(440, 0);
    m_nameContainer->addChild(lens);

    addFields({380, 40}, 30);
    m_contentInput->setTouchPriority(1);
    m_contentInput->setText(localText("101383"));
    // Only the text is kept as a draft; the recipient is either given or picked anew.
    m_contentDraft = Draft::in(m_contentInput, "gift_" + toName);
    m_contentDraft->endsWithPage();
    if (consumedItemId == ItemId::giftToMembers)
    {
        // Members are picked from a list and not typed. With its own touch off, the field leaves
        // the tap to ccTouchBegan and ccTouchEnded, which open the picker.
        m_nameInput->setTouchEnabled(false); // this view takes its taps
        touchesOnStage(this, 1, Swallow::yes);
    }
    addGift(giftItemId);
    observeOnStage(this, LogInData::renewed, &MailWritePopUpView::onDataRenewed);
    if (!toName.empty())
    {
        m_nameInput->setText(toName);
        // A gift started for a certain player can't be readdressed by typing.
        m_nameInput->setEnabled(false);
    }
    updateBtnStatus();
    return true;
}

/** The form and the gift below it scroll together. */
void MailWritePopUpView::addGift(int giftItemId)
{
    constexpr int formHeight = 400;
    const Size area = m_listNode->getContentSize();
    ScrollView* scroll = ScrollView::create(area);
    scroll->setTouchPriority(2);
    scroll->setDirection(ScrollDirection::vertical);
    // Taken out without cleanup, because the node lives on inside the scroll view.
    m_nodeContent->removeFromParent(false);
    scroll->addChild(m_nodeContent);
    m_giftCell = MailGiftCell::create({area.width, area.height - 110}, m_consumeItemId, giftItemId);
    scroll->addChild(m_giftCell);
    const float giftHeight = m_giftCell->getContentSize().height;
    // The gift cell lies at the bottom and the form above it, so the form's height depends on the
    // cell's.
    m_nodeContent->setPosition(300, giftHeight + 100);
    m_listNode->addChild(scroll);
    scroll->setContentSize({600, giftHeight + formHeight});
    const float whole = std::ceil(giftHeight + formHeight);
    // The offset brings the top of the contents to the top of the area. With an area of 700 and a
    // gift of 500, the whole is 900 and the offset -200, and the page scrolls. A gift of 250 makes
    // 650: the offset is 50 and scrolling stays off.
    scroll->setContentOffset({0, area.height - whole});
    scroll->setTouchEnabled(area.height < whole);
}

// The player's items may have changed, so the cell counts them first and the button then goes by
// the new numbers.
void MailWritePopUpView::onDataRenewed(RefObject* /*object*/)
{
    m_giftCell->countAgain();
    updateBtnStatus();
}

// False on a letter's page as well, where there is no cell, so it can be asked on either kind.
bool MailWritePopUpView::hasGift() const
{
    return m_giftCell && m_giftCell->getItemID() > 0;
}

// Requires the cell to exist. Callers make sure of a gift first, by hasGift or by the conditions
// in updateBtnStatus.
int MailWritePopUpView::ownedGifts() const
{
    return toolOf(m_giftCell->getItemID()).getCNT();
}

// Claims only touches on the name field, so the rest of the page keeps working.
bool MailWritePopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_nameInput, touch);
}

void MailWritePopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Tested again at the end: a finger that has left the field before it is lifted opens nothing.
    if (isTouchInside(m_nameInput, touch))
        showChooseView();
}

void MailWritePopUpView::onChooseName(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_isSending)
        return;
    // Gifts to members allow several recipients and open the picker with ticks; the other two
    // kinds open the list for a single recipient.
    if (m_consumeItemId == ItemId::giftToMembers)
        showChooseView();
    else if (m_consumeItemId == ItemId::gift || m_consumeItemId == ItemId::severalGifts)
        popups()->addPopupInViewWithAnim(
            AllianceInviteView::create(0, AllianceInviteView::recipient, "", ""));
}

void MailWritePopUpView::showChooseView()
{
    constexpr int noLimit = -1;
    if (m_isSending || popups()->getPlayingInAnim()) // the picker of a first tap
        return;
    // With a gift chosen, no more members can be ticked than gifts are owned; without one there is
    // no limit yet, and askForGift checks the number later. The uids picked before are passed
    // along to the picker.
    popups()->addPopupInViewWithAnim(ChooseUserView::create(
        USER_SOURCE::allianceMembers, hasGift() ? ownedGifts() : noLimit, "101014", m_chooseUids));
}

/** A name, or the uids, the names and the number of those who were ticked. */
void MailWritePopUpView::onChoosePlayer(RefObject* choice)
{
    constexpr float fieldWidth = 300;
    // The notification carries one of two shapes. An array holds uids at 0, names at 1 and the
    // number at 2, and is ignored with fewer entries.
    if (const auto* name = dynamic_cast<BoxedText*>(choice))
        m_nameInput->setText(name->getValue());
    else if (const auto* members = dynamic_cast<ValueArray*>(choice); members && members->count() >= 3)
    {
        m_chooseUids = members->getText(0);
        m_chooseCount = members->getInt(2);
        // The field is for display only here: three members show as "(3)" and their names, cut to
        // fit. Who gets the gift is told by m_chooseUids.
        m_nameInput->setText(
            fitWidth("(" + CC_CMDITOA(m_chooseCount) + ")" + members->getText(1), fieldWidth));
    }
    else
        return;
    updateBtnStatus();
}

void MailWritePopUpView::askForGift()
{
    if (m_nameInput->getText().empty() || m_contentInput->getText().empty() || !hasGift())
        return;
    // The number is 0 unless members were ticked, so a single recipient skips this. Three members
    // and two gifts end in the message.
    if (m_chooseCount > 0 && ownedGifts() < m_chooseCount)
    {
        YesNoDialog::showYesDialog(localText("101014"));
        return;
    }
    std::string gift = toolOf(m_giftCell->getItemID()).getName();
    // Only this kind can send more than one piece to a player, so the question names the amount.
    if (m_consumeItemId == ItemId::severalGifts)
        gift += " ×" + CC_CMDITOA(m_giftCell->getItemCount());
    YesNoDialog::show(textWithNames("101385", {gift, m_nameInput->getText()}),
                      VoidCallback::create(this, &MailWritePopUpView::onSendGift));
}

void MailWritePopUpView::onSendGift()
{
    // Checked again, although askForGift did so: the dialog was open meanwhile, and the player's
    // items may have been renewed.
    if (m_isSending || !hasGift())
        return;
    const bool isForMembers = m_consumeItemId == ItemId::giftToMembers;
    // The amount counts only for severalGifts, where it must be at least 1; the other kinds send
    // 0.
    const int count = m_consumeItemId == ItemId::severalGifts ? m_giftCell->getItemCount() : 0;
    if (m_consumeItemId == ItemId::severalGifts && count <= 0)
        return;
    if (isForMembers && ownedGifts() < m_chooseCount)
    {
        YesNoDialog::showYesDialog(localText("101014"));
        return;
    }
    auto* command =
        new MailGiftSendCommand(m_nameInput->getText(), m_consumeItemId, m_giftCell->getItemID(),
                                m_contentInput->getText(), isForMembers ? m_chooseUids : "", count);
    // Forgotten before the reply, so the text doesn't come back as a draft after a gift has gone
    // out. onGiftRefused restores it.
    m_contentDraft->forget();
    request(this, command)
        .waitOn(m_sendBtn)
        .sets(m_isSending)
        .orElse(&MailWritePopUpView::onGiftRefused)
        .thenHere(&MailWritePopUpView::onSendGiftBack);
}

void MailWritePopUpView::onGiftRefused(RefObject* /*result*/)
{
    m_contentDraft->giveBack();
}

void MailWritePopUpView::onSendGiftBack(RefObject* /*result*/)
{
    // Closing also clears m_isSending and the shared room choice.
    onCloseClick(nullptr, 0);
}
