/*
 * Writes letters, gifts and conversation messages through their popups and compares fields, popups
 * and item counts with what the server received. A test opens a view with show() or
 * conversation(), fills in the fields that field() finds by their height on the screen, and taps
 * the send button. Where the moment of the answer matters, the request is held first and then
 * answered, released or lost; a hold that came after the sending could be too late. A letter
 * closes once it is sent, while a conversation stays open and empties its field.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/TableView.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "view/popup/mail/ChooseUserView.h"
#include "view/popup/mail/MailDialogCell.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/popup/mail/MailGiftView.h"
#include "view/popup/mail/MailPopUpView.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/shapes/ListView.h"

namespace
{
class Writing : public Player
{
protected:
    static int owned(int itemId) { return ToolController::getInstance()->getToolInfoById(itemId).getCNT(); }
    // Waits a second after adding the popup, by which time it has slid in and can be touched. The
    // view comes back with its own type, so no cast is needed.
    template <class View>
    View* show(View* view)
    {
        PopupViewController::getInstance()->addPopupInViewWithAnim(view);
        pass(1s);
        return view;
    }
    /** From the top of the screen down: the recipient, then the text. */
    static InputFieldMultiLine* field(Node* view, int index)
    {
        // The order follows the place on the screen, not the node tree. A conversation has no
        // field for a recipient, so there index 0 is the text.
        return findDownwards<InputFieldMultiLine>(view)[index];
    }
    // Posts what the picker would for two members, without opening it: uids joined by commas,
    // names joined by semicolons, and their number. The three have to agree, as the number appears
    // before the names in the gift's request.
    static void chooseMembers()
    {
        ValueArray* members = ValueArray::create();
        members->add("1000002,1000003");
        members->add("Mirela;Bram");
        members->add(BoxedInt::create(2));
        post(ChooseUserView::usersChosen, members);
    }
    // Does not wait for the popup to slide in, so a test lets time pass itself where positions
    // matter. Gives null if some other kind of popup is on top.
    static MailDialogView* conversation()
    {
        MailController::getInstance()->openMailDialogViewFirst("Cato", "1000005", "", MailType::sent);
        return dynamic_cast<MailDialogView*>(top());
    }
};

TEST_F(Writing, ALetterGoesWithABeginningAsItsTitleAndClosesOnlyWhenItIsSent)
{
    auto* view = show(MailWritePopUpView::create("", "", "", ""));
    picture("write");
    auto* send = node<Button>(view, "m_sendBtn");
    field(view, 0)->setText("Mirela");
    field(view, 0)->onTextFieldInsertText(nullptr, "\n"); // the keyboard's Return
    // A recipient without a text leaves the button off.
    EXPECT_FALSE(send->isEnabled());
    // 33 bytes in all: 28 times a, é with two bytes, t, and é again. A cut after 29 bytes would
    // leave half an é, so the expected title ends after 28.
    const std::string text = std::string(28, 'a') + "\xC3\xA9t\xC3\xA9"; // the 29th byte begins a letter
    field(view, 1)->setText(text);
    // The notice does not say which letter it is about, so this unsent one must not take it for
    // its own and close.
    post(MailController::mailSent); // of an earlier letter
    pass(1s);
    EXPECT_EQ(popups(), 1);
    Server::holds("mail.send");
    touch(send);
    pass(100ms);
    EXPECT_EQ(server.sent("mail.send").back()["name"], "Mirela");
    EXPECT_EQ(server.sent("mail.send").back()["title"], std::string(28, 'a'));
    EXPECT_EQ(server.sent("mail.send").back()["contents"], text);
    EXPECT_TRUE(isWaiting());
    // The refusal ends the wait but leaves the letter open with its text, so the next touch sends
    // it again.
    server.replies("mail.send", R"({"errorCode": "E100081"})");
    pass(1s);
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(popups(), 1);
    touch(send);
    pass(100ms);
    server.replies("mail.send", R"({"uid": "sent", "toUid": "1000002"})");
    pass(1s);
    EXPECT_EQ(popups(), 0);
}

TEST_F(Writing, ALetterGoesToItsRecipientThoughARoomWasLeftHalfComposed)
{
    // Were the letter to go by these leftovers, it would found a room with chat.room.mk instead of
    // reaching the recipient it names.
    MailController::getInstance()->setChatRoomInfo("Hall", "Cato", "1000005");
    auto* view = show(MailWritePopUpView::create("Mirela", "", "", ""));
    field(view, 1)->setText("Only for you.");
    tap(view, "m_sendBtn");
    EXPECT_TRUE(server.sent("chat.room.mk").empty());
    EXPECT_EQ(server.sent("mail.send").back()["name"], "Mirela");
}

TEST_F(Writing, ALetterToAMisspeltNameIsReportedAndCanBePutRight)
{
    auto* view = show(MailWritePopUpView::create("Mirrela", "", "", ""));
    field(view, 1)->setText("Well met!");
    // Empties the hints gathered so far, so that the next call returns what this tap has caused.
    takeHints();
    tap(view, "m_sendBtn");
    EXPECT_EQ(takeHints(), localText("113910"));
    ASSERT_EQ(top(), view);
    field(view, 0)->setText("Mirela");
    tap(view, "m_sendBtn");
    EXPECT_EQ(popups(), 0);
}

TEST_F(Writing, AnOfficeHolderWhomNoMapShowsGetsWhatIsWrittenFromHisPage)
{
    MailController::getInstance()->openMailDialogViewFirst("Theodoric of Rivermouth", "3000107", "", 0);
    auto* view = top<MailDialogView>();
    pass(1s);
    for (const char* text : {"My lord!", "The harvest is in."})
    {
        touch(field(view, 0));
        field(view, 0)->setText(text);
        tap(view, "m_sendBtn"); // above the keyboard
        // An empty field means that the message was taken; a refused one would come back into it,
        // as ARefusedMessageIsThereAgain shows.
        EXPECT_EQ(field(view, 0)->getText(), "") << text;
    }
}

TEST_F(Writing, TheMailBoxKeepsItsDistanceFromTheLowerEndWhenALetterAddsARow)
{
    auto* list = findIn<ListView>(openPanel<MailPopUpView>(0));
    pass(1s);
    const float height = list->getContainer()->getContentSize().height;
    const float offset = list->getContentOffset().y;
    // The least offset falls when a row is added. For example, a view 800 high has -200 with a
    // content of 1000 and -300 with 1100; the list has to stay at -200 and not follow.
    ASSERT_EQ(offset, list->minContainerOffset().y);
    auto* view = show(MailWritePopUpView::create("", "", "", ""));
    field(view, 0)->setText("Isolde");
    field(view, 1)->setText("Well met!");
    touch(node<Button>(view, "m_sendBtn"));
    pass(2s);
    // Without a new row, an unchanged offset would prove nothing.
    EXPECT_GT(list->getContainer()->getContentSize().height, height);
    EXPECT_EQ(list->getContentOffset().y, offset);
}

TEST_F(Writing, ADoubleTapOnSendOpensNoLetterOfTheBox)
{
    openPanel<MailPopUpView>(0);
    auto* view = show(MailWritePopUpView::create("Isolde", "", "", ""));
    field(view, 1)->setText("Well met!");
    // Measured once, since the button is gone by the second touch, which then falls on whatever
    // the box has in that place.
    const Point spot = middleOf(node(view, "m_sendBtn"));
    touch(spot);
    pass(300ms); // the box has slid back
    touch(spot);
    pass(2s);
    EXPECT_TRUE(dynamic_cast<MailPopUpView*>(top()));
}

TEST_F(Writing, ALetterThatWasReaddressedMeanwhileCanBeSentToo)
{
    auto* view = show(MailWritePopUpView::create("Isolde", "", "", ""));
    field(view, 1)->setText("Well met!");
    Server::holds("mail.send");
    tap(view, "m_sendBtn");
    // The address changes while the letter to Isolde is under way. Her letter's success must not
    // close the popup, which by now holds one to somebody else.
    field(view, 0)->setText("Mirela");
    Server::releases("mail.send");
    pass(1s);
    ASSERT_EQ(top(), view);
    tap(view, "m_sendBtn");
    EXPECT_EQ(server.sent("mail.send").back()["name"], "Mirela");
    EXPECT_EQ(popups(), 0);
}

TEST_F(Writing, TwoTapsOnAGiftsRecipientsOpenOnePicker)
{
    auto* view = show(MailWritePopUpView::createWithGift("", 0, ItemId::giftToMembers));
    // Kept for both touches, as the picker opened by the first covers the field.
    const Point place = middleOf(field(view, 0));
    touch(place);
    touch(place);
    pass(1s);
    ASSERT_TRUE(dynamic_cast<ChooseUserView*>(top()));
    EXPECT_TRUE(ChooseUserView::addToChooseUsers("1000002"));
}

TEST_F(Writing, ARefusedMessageIsThereAgain)
{
    MailDialogView* view = conversation();
    pass(1s);
    Server::holds("mail.send");
    touch(field(view, 0));
    field(view, 0)->setText("On my way");
    // Long enough for the request to leave. The answer is held, so the field is seen empty before
    // the refusal puts the text back.
    tap(view, "m_sendBtn", 100ms); // above the keyboard
    EXPECT_EQ(field(view, 0)->getText(), "");
    server.replies("mail.send", R"({"errorCode": "E100081"})");
    pass(1s);
    EXPECT_EQ(field(view, 0)->getText(), "On my way");
}

TEST_F(Writing, AnEmptyLetterIsNotSent)
{
    const auto isTold = [] { return std::ranges::count(takeDialog(), localText("105540")) > 0; };
    auto* letter = show(MailWritePopUpView::create("", "", "", ""));
    MailController::getInstance()->setChatRoomInfo("Hall", "Anna;Bob", "1;2");
    post("mail.room.name.refresh"); // which needs no text
    // The controller is shared, so the room is taken out again before the tap, which is then that
    // of an ordinary letter.
    MailController::getInstance()->setChatRoomInfo("", "", "");
    tap(letter, "m_sendBtn");
    EXPECT_TRUE(isTold());
    pass(1s);

    tap(conversation(), "m_sendBtn");
    EXPECT_TRUE(isTold());
    EXPECT_TRUE(server.sent("mail.send").empty());
}

TEST_F(Writing, ALetterToTheAllianceReachesNobodyOnceThePlayerHasLeft)
{
    // The player's own uid as the recipient leads to the alliance's conversation.
    const std::string own = GlobalData::shared()->playerInfo.uid;
    MailController::getInstance()->openMailDialogViewFirst("Alliance", own, "", MailType::sent);
    auto* view = top<MailDialogView>();
    pass(1s);
    // Returns what is left in the field: nothing if the text was taken, the same text if it was
    // not.
    const auto write = [&](const std::string& text)
    {
        touch(field(view, 0));
        field(view, 0)->setText(text);
        tap(view, "m_sendBtn"); // above the keyboard
        return field(view, 0)->getText();
    };
    EXPECT_EQ(write("Rally at eight"), "");
    askServer("al.leave.v2", "{}");
    // The request above takes the player out on the server; this ends the membership on the
    // client's side, which the view goes by.
    AllianceExitCommand::endMembership();
    EXPECT_EQ(write("Anybody there?"), "Anybody there?") << "it can be sent later";
    EXPECT_EQ(storedConversation(own, false)->messages().back()->contents, "Rally at eight");
}

TEST_F(Writing, EachKindOfGiftUsesUpItsOwnItem)
{
    // name, uids and count are what the request has to carry. For members the name begins with
    // their number, "(2)Mirela;Bram", and uids are filled in. A count goes along for the kind that
    // lets the player choose an amount and is empty for the others.
    const struct
    {
        int item;
        const char* name;
        const char* uids;
        const char* count;
    } gifts[] = {{ItemId::gift, "Mirela", "", ""},
                 {ItemId::severalGifts, "Mirela", "", "1"},
                 {ItemId::giftToMembers, "(2)Mirela;Bram", "1000002,1000003", ""}};
    for (const auto& gift : gifts)
    {
        const int before = owned(gift.item);
        auto* view = show(MailWritePopUpView::createWithGift("", 0, gift.item));
        // Members are announced with uids and a number, a single recipient by the bare name, so
        // the notice has two forms.
        if (gift.item == ItemId::giftToMembers)
            chooseMembers();
        else
            post(ChooseUserView::usersChosen, "Mirela");
        EXPECT_FALSE(isEnabled(view, "m_sendBtn")) << "no gift yet";

        tap(view, "m_sprChoose");
        picture("gifts");
        auto* list = top<MailGiftItemView>();
        const auto rows = findDownwards<MailGiftItemCell>(list);
        tap(rows[0], "m_picBG1");
        // This kind asks for an amount first. Confirming it unchanged gives the 1 that is expected
        // below.
        if (gift.item == ItemId::severalGifts)
        {
            press(top(), "onUseClick");
            pass(1s);
        }
        picture("gift-" + std::to_string(gift.item));
        const int chosen = findIn<MailGiftCell>(view)->getItemID();
        const int stock = owned(chosen);
        // Two members get a gift each, but one card covers both: the chosen item falls by 2, the
        // card by 1.
        const int given = gift.item == ItemId::giftToMembers ? 2 : 1;
        tap(view, "m_sendBtn");
        EXPECT_EQ(shownTexts(top()).find("×1") != std::string::npos, gift.item == ItemId::severalGifts);
        tap(top(), "m_btnOk");
        const Received sent = server.sent("mail.gift.send").back();
        EXPECT_EQ(sent["name"], gift.name);
        EXPECT_EQ(sent["uids"], gift.uids);
        EXPECT_EQ(sent["gift_count"], gift.count);
        EXPECT_EQ(sent["gift_item"], std::to_string(chosen));
        EXPECT_EQ(owned(gift.item), before - 1);
        EXPECT_EQ(owned(chosen), stock - given);
        EXPECT_EQ(popups(), 0);
    }
}

TEST_F(Writing, AGiftToAMisspeltNameStaysInTheBag)
{
    // This count and the gift's stock are taken before sending, to show that the refusal has used
    // up neither.
    const int boxes = owned(ItemId::severalGifts);
    auto* view = show(MailWritePopUpView::createWithGift("", 0, ItemId::severalGifts));
    post(ChooseUserView::usersChosen, "Mirrela");
    tap(view, "m_sprChoose");
    tap(findDownwards<MailGiftItemCell>(top())[0], "m_picBG1");
    press(top(), "onUseClick");
    pass(1s);
    const int gift = findIn<MailGiftCell>(view)->getItemID();
    const int stock = owned(gift);
    takeHints();
    tap(view, "m_sendBtn");
    tap(top(), "m_btnOk");
    EXPECT_EQ(takeHints(), localText("113910"));
    EXPECT_EQ(top(), view) << "the name can be put right";
    EXPECT_EQ(owned(ItemId::severalGifts), boxes);
    EXPECT_EQ(owned(gift), stock);
}

TEST_F(Writing, AGiftReachesWhoeverThePlayerCanMeet)
{
    constexpr int speedUp = 200201;
    // A friend, a king far away, who chats, who is in the rankings, and who applies to the alliance
    for (const char* name : {"Torvald", "Thibault", "Élodie", "Percival", "Selma"})
    {
        // Read anew in each round, as the gift before has used up a card.
        const int cards = owned(ItemId::gift);
        auto* view = show(MailWritePopUpView::createWithGift(name, speedUp, ItemId::gift));
        tap(view, "m_sendBtn");
        tap(top(), "m_btnOk");
        EXPECT_EQ(popups(), 0) << name;
        EXPECT_EQ(owned(ItemId::gift), cards - 1) << name;
    }
}

TEST_F(Writing, AGiftWhoseAnswerWasLostIsNotOfferedAgain)
{
    constexpr int speedUp = 200201;
    const int cards = owned(ItemId::gift);
    auto* view = show(MailWritePopUpView::createWithGift("Torvald", speedUp, ItemId::gift));
    Server::holds("mail.gift.send");
    tap(view, "m_sendBtn");
    tap(top(), "m_btnOk");
    // Carries the gift out on the server while the letter's own request is held; that request is
    // then lost. So a card is gone without the letter having had an answer.
    askServer("mail.gift.send",
              R"({"name": "Torvald", "contents": "Enjoy!", "consum_item": "200010", "gift_item": "200201"})");
    Server::loses("mail.gift.send");
    giveUp();
    pass(10s);
    // The letter has learned that one card fewer is left, and with its button off another tap
    // cannot give the same gift twice.
    EXPECT_EQ(text(view, "m_lblDes"), localText("101382", {std::to_string(cards - 1)}));
    EXPECT_FALSE(isEnabled(view, "m_sendBtn"));
}

TEST_F(Writing, AGiftThatIsUnderWayIsSentOnceAndClosesNoOtherLetter)
{
    constexpr int speedUp = 200201;
    const int cards = owned(ItemId::gift);
    const int stock = owned(speedUp);
    const auto send = [&](const char* name)
    {
        auto* view = show(MailWritePopUpView::createWithGift(name, speedUp, ItemId::gift));
        takeHints();
        tap(view, "m_sendBtn");
        tap(top(), "m_btnOk");
        return view;
    };
    Server::holds("mail.gift.send");
    // The first round is told nothing. In the second the gift to Torvald is still under way, so
    // the hint comes instead of a second order.
    for (const std::string& told : {std::string(), localText("orderWaits")})
    {
        auto* view = send("Torvald");
        EXPECT_EQ(takeHints(), told);
        press(view, "onCloseClick"); // nothing seems to happen
        pass(1s);
    }
    auto* misspelt = send("Mirrela");
    Server::releases("mail.gift.send");
    // The held answer arrives now. The success of Torvald's gift must not close the letter to
    // another name that lies on top.
    pass(1s);
    EXPECT_EQ(top(), misspelt) << "the name can be put right";
    EXPECT_EQ(owned(ItemId::gift), cards - 1);
    EXPECT_EQ(owned(speedUp), stock - 1);
}

TEST_F(Writing, ATreasureMapIsNoGiftAsItsPlaceWouldStay)
{
    constexpr int speedUp = 200201;
    constexpr int map = 200044;
    meansToDiffer();
    ToolController* tools = ToolController::getInstance();
    // The speed-up goes through the same steps to show that an item set up like this can be
    // chosen; the map differs from it in the id alone.
    for (const int offered : {speedUp, map})
    {
        // Leaves one card and one of the offered item and sets the rest to 0, so that no other
        // item he owns can take the first row.
        for (auto& [id, item] : tools->m_toolInfos)
            item.setCNT(id == offered || id == ItemId::gift ? 1 : 0);
        tools->m_bagTools = {offered};
        auto* view = show(MailWritePopUpView::createWithGift("", 0, ItemId::gift));
        tap(view, "m_sprChoose");
        tap(findDownwards<MailGiftItemCell>(top())[0], "m_picBG1");
        // Compares two truths: for the speed-up the chosen id has to equal the offered one, for
        // the map it has to differ.
        EXPECT_EQ(findIn<MailGiftCell>(view)->getItemID() == offered, offered == speedUp) << offered;
    }
}

TEST_F(Writing, AConversationPagesBackAndTakesWhatIsWritten)
{
    MailDialogView* view = conversation();
    pass(1s);
    const MailInfo* thread = storedConversation("1000005", false);
    ASSERT_EQ(thread->messages().size(), 20u);
    Node* list = node(view, "m_infoList");
    // Ends as soon as 24 messages are there, after 12 rounds at the latest; the ASSERT below then
    // tells whether it got that far.
    for (int i = 0; i < 12 && thread->messages().size() < 24; ++i)
    {
        drag(middleOf(list) - Point(0, 200), middleOf(list) + Point(0, -200 - 20), 50ms);
        // From 250 above the middle to 280 below it, so 530 downwards, which brings older messages
        // into sight.
        drag(middleOf(list) + Point(0, 250), middleOf(list) - Point(0, 280), 200ms);
        pass(1s);
    }
    ASSERT_EQ(thread->messages().size(), 24u);
    EXPECT_EQ(thread->messages()[0]->contents, "Are your archers back?");
    picture("conversation-begin");

    touch(field(view, 0));
    field(view, 0)->setText("On my way");
    tap(view, "m_sendBtn"); // above the keyboard
    EXPECT_EQ(thread->messages().back()->contents, "On my way");
    // The list stood at the beginning of the conversation, so it has to move to the end for this.
    EXPECT_NE(shownTexts(view).find("On my way"), std::string::npos) << "the newest is shown";
}

TEST_F(Writing, ATouchOnTheConversationClosesTheKeyboardAndScrollsNothing)
{
    MailDialogView* view = conversation();
    pass(1s);
    auto* list = findIn<TableView>(view);
    const Point offset = list->getContentOffset();
    touch(field(view, 0));
    pass(500ms);
    // Without an open keyboard the touch below would have nothing to close and the check would
    // pass idly.
    ASSERT_TRUE(field(view, 0)->getIsEditing());
    const Point place = middleOf(list);
    drag(place, place + Point(0, 3), 50ms); // no finger keeps quite still
    EXPECT_FALSE(field(view, 0)->getIsEditing());
    EXPECT_EQ(list->getContentOffset(), offset);
}

TEST_F(Writing, ATranslationIsBackWheneverTheConversationChanges)
{
    GlobalData::shared()->mailTranslateOn = true;
    // A copy of the list, so the iterator stays valid whatever becomes of the conversation. Its
    // entries are pointers, so the translation set below reaches the stored messages themselves.
    const auto messages = storedConversation("1000005", false)->messages();
    const auto last =
        std::ranges::find(messages.rbegin(), messages.rend(), MailType::received, &MailDialogInfo::type);
    ASSERT_NE(last, messages.rend());
    (*last)->originalLang = "fr";
    (*last)->translationMsg = "In other words";
    MailDialogView* view = conversation();
    pass(1s);
    const auto isTranslated = [&]
    { return shownTexts(view).find((*last)->translationMsg) != std::string::npos; };
    EXPECT_TRUE(isTranslated());
    // A touch on this node in the translated row puts the original text back.
    for (MailDialogCell* row : findDownwards<MailDialogCell>(view))
        if (shownTexts(row).find((*last)->translationMsg) != std::string::npos)
            touch(node(row, "m_langNode2"));
    EXPECT_FALSE(isTranslated());
    post(MailController::conversationChange);
    EXPECT_TRUE(isTranslated());
}

TEST_F(Writing, APortraitThatHasScrolledOutOfTheConversationOpensNoMenu)
{
    MailDialogView* view = conversation();
    pass(1s);
    auto* list = findIn<TableView>(view);
    const float end = list->convertToWorldSpace({}).y;
    for (const bool isSeen : {true, false})
    {
        // Found anew in each round, as a table reuses its cells when it scrolls.
        const auto rows = findDownwards<MailDialogCell>(view);
        const auto other = std::ranges::find_if(rows, [&](MailDialogCell* row)
                                                { return node(row, "m_cellnode2")->isVisible(); });
        ASSERT_NE(other, rows.end());
        Node* portrait = node(*other, "m_headBGSpr2");
        // 20 above the list's lower edge in the first round, 20 below it in the second. The offset
        // moves by the difference: with the portrait at 500 and 320 wanted, by -180.
        const float wanted = end + (isSeen ? 20.f : -20.f);
        list->setContentOffset(list->getContentOffset() + Point(0, wanted - middleOf(portrait).y));
        touch(Point(middleOf(portrait).x, wanted));
        pass(1s);
        // The touch meets the portrait's place in both rounds, but beyond the edge the portrait is
        // out of sight and no menu may open.
        EXPECT_EQ(top() != view, isSeen);
        if (top() != view)
            top()->closeSelf();
        pass(1s);
    }
}

TEST_F(Writing, ADoubleTapDeletesOneMessage)
{
    MailDialogView* view = conversation();
    pass(1s);
    for (const char* text : {"One", "Two", "Three"})
    {
        field(view, 0)->setText(text);
        tap(view, "m_sendBtn");
    }
    field(view, 0)->closeIME();
    pass(1s);
    const std::vector<MailDialogCell*> rows = findDownwards<MailDialogCell>(view);
    // The second row from below. Once it is deleted another row takes its place, so the quick
    // second touch would hit that one's button.
    const Point spot = middleOf(node(rows.at(rows.size() - 2), "m_deleteBtn1"));
    const MailInfo* thread = storedConversation("1000005", false);
    const size_t before = thread->messages().size();
    touch(spot);
    pass(150ms);
    touch(spot);
    pass(500ms);
    EXPECT_EQ(thread->messages().size(), before - 1);
    // Half a second later a touch counts again: a double tap is stopped, a second deletion is not.
    touch(spot);
    EXPECT_EQ(thread->messages().size(), before - 2);
}

TEST_F(Writing, APullWhileAPageIsUnderWayAsksForNoOther)
{
    Server::holds("mread.chat");
    Node* list = node(conversation(), "m_infoList");
    pass(1s);
    int pullsAfterwards = 0;
    for (int i = 0; i < 20 && pullsAfterwards < 3; ++i)
    {
        drag(middleOf(list) + Point(0, 250), middleOf(list) - Point(0, 280), 200ms);
        pass(1s);
        // Counts pulls from the one that sent the request onwards. If the second pull sends it,
        // the loop ends after the fourth, with two pulls made while the page was under way.
        pullsAfterwards += server.sent("mread.chat").empty() ? 0 : 1;
    }
    EXPECT_EQ(server.sent("mread.chat").size(), 1u);
}

TEST_F(Writing, ANewConversationStaysOnlyWithAText)
{
    for (const char* text : {"", "Hello"})
    {
        MailController::getInstance()->openMailDialogViewFirst("Zoe", "zoe", "", MailType::sent);
        pass(1s);
        field(top(), 0)->setText(text);
        closeAll(1s);
        // *text is 0 for the empty string, so the first round expects no conversation. The second
        // expects one, though its text was not sent.
        EXPECT_EQ(storedConversation("zoe", false) != nullptr, *text != 0);
    }
    // Deleted while it is open
    MailDialogView* view = conversation();
    pass(1s);
    // Removed from the store while its view is open. Closing with a text in the field must not
    // bring it back.
    MailController::getInstance()->removeDialogMail("1000005", storedConversation("1000005", false)->uid, 0);
    field(view, 0)->setText("Are you there?");
    closeAll(1s);
    EXPECT_FALSE(storedConversation("1000005", false));
}
} // namespace
