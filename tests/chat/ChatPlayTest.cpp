/*
 * Plays the chat, its letters and its rooms the way a player goes through them: the tests open
 * panels, tap their named members, let time pass and then compare the texts on show, the commands
 * sent and the lists that ChatController holds. None of them hands in an answer itself; what the
 * server has to say arrives while time passes, so the waits between the steps are part of the
 * test. Rows and menu entries are found by their visible text in the topmost panel, which must
 * therefore be the chat or its menu at that moment.
 */
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/LogInData.h"
#include "Net/command/CountryChatCommand.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/MailType.h"
#include "model/StoredMails.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/chat/ChatCell.h"
#include "view/popup/chat/ChatFunView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/MailDialogCell.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/shapes/ListView.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::SizeIs;

namespace
{
// A row or menu entry that isn't found is reported with ADD_FAILURE, which marks the test as
// failed but lets it run on to the next steps.
class ChatPlay : public Player
{
protected:
    /** The row that shows this text, or null. */
    static ChatCell* rowWith(const std::string& text)
    {
        // The first row that contains the text wins, and a piece of it is enough, so a test has to
        // choose words that no other row shows.
        for (ChatCell* row : findAll<ChatCell>(top<ChatView>()))
            if (shownTexts(row).find(text) != std::string::npos)
                return row;
        // Because of this failure a bare call such as rowWith("Who sells wood?") is a check by
        // itself, though its result is dropped.
        ADD_FAILURE() << "no row shows: " << text;
        return nullptr;
    }
    // The member decides what the touch does: the default one brings up the menu, m_langNode the
    // translation, and m_joinBtn opens a shared battle.
    void tapRow(const std::string& text, const std::string& member = "m_touchNode1")
    {
        // Without a row nothing is tapped; rowWith has reported it already.
        if (ChatCell* row = rowWith(text))
            tap(row, member);
    }
    void tapMenu(const std::string& title)
    {
        // Unlike in rowWith the whole title must match, so "Block" doesn't hit "Block the writer".
        for (Button* button : findAll<Button>(top<ChatFunView>()))
            if (button->getCurrentTitle() == title)
            {
                touch(button);
                // Gives the question that an entry may raise time to appear, as sayYes after
                // "Block" needs it.
                pass(1s);
                return;
            }
        ADD_FAILURE() << "the menu has no " << title;
    }
};

TEST_F(ChatPlay, TheKeyboardLiftsTheMessagesWithTheField)
{
    auto* chat = openPanel<ChatView>(2, "", 0);
    pass(1s);
    auto* field = findIn<InputFieldMultiLine>(chat);
    // Measures the distance between the lowest row and the field, not their places, as both move
    // when the keyboard opens. The row is looked up at each call, so it doesn't matter whether the
    // same object is still the lowest.
    const auto aboveField = [&] { return middleOf(findDownwards<ChatCell>(chat).back()) - middleOf(field); };
    const Point before = aboveField();
    field->openIME();
    pass(1s);
    EXPECT_EQ(aboveField(), before);
}

TEST_F(ChatPlay, ALetterStaysInSightAboveTheKeyboard)
{
    const float windowHeight = Director::shared()->getWinSize().height;
    // Only the middle of the row has to lie within the window; a row cut off at an edge passes
    // too.
    const auto isInSight = [&](Node* row) { return middleOf(row).y > 0 && middleOf(row).y < windowHeight; };
    MailController::getInstance()->openMailDialogViewFirst("Grumble", "1000077", "", MailType::sent);
    pass(1s);
    auto* letters = top<MailDialogView>();
    findIn<InputFieldMultiLine>(letters)->setText("Good day");
    tap(letters, "m_sendBtn");
    pass(1s);
    // Ends the test when no letter has appeared, since the next line needs the cell.
    ASSERT_TRUE(findIn<MailDialogCell>(letters));
    EXPECT_TRUE(isInSight(findIn<MailDialogCell>(letters)));
}

TEST_F(ChatPlay, ThePlayerTalksReadsAndBlocksByTouch)
{
    UIComponent* hud = UIComponent::getInstance();
    // Sets the display to channel 0 first, so that the tap on it leads to the kingdom's chat.
    hud->changeChatChannel(0);
    tap(hud, "m_chatBG");
    auto* panel = top<ChatView>();
    picture("ChatKingdom");
    rowWith("Stonewatch marches at dusk.");

    // He writes
    findIn<InputFieldMultiLine>(panel)->setText("Who sells wood?");
    tap(panel, "m_sendBtn");
    EXPECT_EQ(server.sent("chat.country").at(0)["msg"], "Who sells wood?");
    rowWith("Who sells wood?");
    EXPECT_EQ(findIn<InputFieldMultiLine>(panel)->getText(), "");
    EXPECT_THAT(shownTexts(panel), HasSubstr("0/500"));
    // Follows the first message at once, so it is refused with a dialog instead of being sent.
    findIn<InputFieldMultiLine>(panel)->setText("Or iron?");
    tap(panel, "m_sendBtn");
    EXPECT_THAT(testing::PrintToString(takeDialog()), HasSubstr("You write too fast"));
    tap(hud, "m_chatBG");
    // Fetched again, because after the dialog and another tap on the display the panel on top need
    // not be the same object.
    panel = top<ChatView>();

    // reads a foreign language
    tapRow("Bonjour", "m_langNode");
    // Waits for the data and not for a fixed time. The index is tied to the messages the player
    // starts with: "Bonjour" must be the fifth in m_countryList. The 100ms after it let the row
    // take over the new text.
    await([&] { return !ChatController::getInstance()->m_countryList[4].translationMsg.empty(); });
    pass(100ms);
    rowWith("(translated) Bonjour");

    // and has enough of somebody
    tapRow("Stonewatch marches");
    picture("ChatMenu");
    tapMenu("Block");
    sayYes();
    // Blocks are looked up by uid, so this has to be the uid of the one who wrote about
    // Stonewatch.
    EXPECT_TRUE(GlobalData::shared()->chatShieldInfo.isShield("2000701"));

    // An ally has shared a battle
    tap(top<ChatView>(), "m_unionBtn");
    picture("ChatAlliance");
    tapRow("The storehouse", "m_langNode");
    await([&] { return !ChatController::getInstance()->m_allianceList[0].translationMsg.empty(); });
    pass(100ms);
    rowWith("(translated) The storehouse");
    tapRow("Grumble", "m_joinBtn");
    pass(1s);
    picture("ChatSharedBattle");
    EXPECT_THAT(shownTexts(top<BattleReportMailPopUpView>()), HasSubstr("(WLF)Grumble"));
}

TEST_F(ChatPlay, AfterAnAbsenceTheDisplaysLineWaitsForNews)
{
    UIComponent* hud = UIComponent::getInstance();
    // Only the first entry names its type; the second, a plain pair of braces, takes it from
    // there.
    for (const auto& [channel, button] : {std::pair(0, "m_countryBtn"), {2, "m_unionBtn"}})
    {
        hud->changeChatChannel(channel);
        tap(hud, "m_chatBG");
        tap(top<ChatView>(), button);
        top<ChatView>()->pressBack();
        pass(1s);
        // Makes sure that the line shows something else before the renewal, otherwise finding
        // 105310 afterwards would prove nothing.
        EXPECT_NE(hud->m_messageText->getString(), localText("105310")) << channel;
        LogInData::shared()->renew();
        pass(2s);
        hud->changeChatChannel(channel);
        EXPECT_EQ(hud->m_messageText->getString(), localText("105310")) << channel;
        ChatController::getInstance()->sendCountryChat("Hail!", channel, 0, "", "", nullptr);
        pass(1s);
        // Compares characters. With EXPECT_EQ the two plain char pointers would be compared by
        // their addresses.
        EXPECT_STREQ(hud->m_messageText->getString(), "Hail!") << channel;
    }
}

TEST_F(ChatPlay, ANoticeIsPaidForAndHeardByAll)
{
    auto* panel = openPanel<ChatView>(0, "", 0);
    const int gold = GlobalData::shared()->playerInfo.gold;
    auto* field = findIn<InputFieldMultiLine>(panel);
    auto* list = findIn<ListView>(panel);
    // Taken before the notices are opened, for the bar that comes with them makes the list lower
    // by 80.
    const float height = list->getViewSize().height;
    field->setText(std::string(200, 'a'));
    tap(panel, "m_btnState");
    EXPECT_EQ(field->getText().size(), 200u) << "a look at the notices cuts nothing";
    // The bound is the larger of the minimum offset and 0: with a minimum of -300 the offset may
    // be 0 at most, with one of 120 it may be 120.
    EXPECT_LE(list->getContentOffset().y, std::max(list->minContainerOffset().y, 0.0f)) << "no gap below";
    field->setText("   ");
    tap(panel, "m_sendBtn");
    EXPECT_FALSE(dynamic_cast<YesNoDialog*>(top())) << "and no blank";
    pass(3s);
    field->setText("Market day!");
    picture("ChatNotice");
    tap(panel, "m_sendBtn");
    picture("ChatNoticeQuestion");
    // One short of the price of 200. The gold is taken away while the question is already open, so
    // it must be checked again when he says yes; then ConfirmCoinView comes up instead of the
    // notice going out.
    GlobalData::shared()->playerInfo.gold = 199;
    sayYes();
    top<ConfirmCoinView>()->closeSelf();
    pass(1s);
    GlobalData::shared()->playerInfo.gold = gold;
    // The text isn't typed again: the failed attempt must have left it in the field.
    tap(panel, "m_sendBtn");
    sayYes();
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold - 200);
    EXPECT_EQ(ChatController::getInstance()->m_countryList.back().msg, "Market day!");
    EXPECT_EQ(ChatController::getInstance()->m_countryList.back().post, ChatInfo::notice);
    EXPECT_EQ(list->getViewSize().height, height - 80) << "room for the bar, and no less than that";
}

TEST_F(ChatPlay, ACallForMembersIsPaidForOnceHoweverOftenItIsPressed)
{
    auto* panel = openPanel<AllianceInviteView>(0, AllianceInviteView::invite, "", "");
    const int gold = GlobalData::shared()->playerInfo.gold;
    // Keeps the answer back until releases, so that the second press falls into the time when the
    // first call is still under way.
    Server::holds("chat.country");
    for (int i = 0; i < 2; ++i)
    {
        press(panel, "onInviteClick");
        pass(500ms);
        sayYes();
    }
    EXPECT_THAT(server.sent("chat.country"), SizeIs(1));
    Server::releases("chat.country");
    pass(1s);
    // One call costs 20; a second payment would make it 40.
    EXPECT_EQ(GlobalData::shared()->playerInfo.gold, gold - 20);
    const ChatInfo& call = ChatController::getInstance()->m_countryList.back();
    EXPECT_EQ(call.post, ChatInfo::allianceShare);
    EXPECT_EQ(call.allianceId, "a1") << "where it leads";
}

TEST_F(ChatPlay, WhatIsSharedArrivesWhole)
{
    ValueArray* names = ValueArray::create();
    names->add("Bram");
    auto* battle =
        new CountryChatCommand("al.msg", "I won!", ChatInfo::battleReportShare, "", "115277", names);
    // Parameters have to be put in before sendAndRelease, which gives up the pointer.
    battle->putParam("reportUid", "battle");
    battle->putParam("reportLang", "115277");
    battle->sendAndRelease();
    auto* piece = new CountryChatCommand("al.msg", "A fine blade", ChatInfo::equipmentShare, "", "", nullptr);
    piece->putParam("equipId", "1001112");
    piece->sendAndRelease();
    pass(1s);
    const ChatInfos& messages = ChatController::getInstance()->m_allianceList;
    // Needed for end()[-2] below, the last but one message, which would lie before the beginning
    // of a shorter list.
    ASSERT_GE(messages.size(), 2u);
    EXPECT_EQ(messages.end()[-2].reportUid, "battle");
    EXPECT_THAT(messages.end()[-2].msg, HasSubstr("Bram"));
    EXPECT_EQ(messages.back().equipId, 1001112);
}

TEST_F(ChatPlay, ARoomIsThereAgainAfterALogIn)
{
    // Changed before the log-in, with which the player's data are fetched anew.
    Server::changesPlayer(R"({"dataConfig": {"function_on3": {"k5": 1}}})");
    logInAgain();
    MailController* mails = MailController::getInstance();
    ValueArray* uids = ValueArray::create();
    uids->add("1000051");
    mails->createChatRoom("Torvald", uids, "Traders", "Welcome!");
    pass(1s);
    ASSERT_EQ(mails->getChatRoomIdArray()->count(), 1);
    const std::string id = mails->getChatRoomIdArray()->getText(0);
    mails->sendChatRoomMsg(id, "Iron for wood?", "");
    pass(1s);
    logInAgain();
    pass(1s);
    const CCSafeObject<MailInfo> room = storedMail(id);
    ASSERT_TRUE(room);
    EXPECT_EQ(room->fromName, "Traders");
    LogInData::shared()->renew();
    pass(2s);
    // The greeting given to createChatRoom isn't among the messages; the one counted here is "Iron
    // for wood?".
    ASSERT_THAT(room->messages(), SizeIs(1)) << "a known one is not taken twice";
    EXPECT_EQ(room->messages()[0]->contents, "Iron for wood?");
    auto* thread = openPanel<MailDialogView>(room.getObject());
    picture("ChatRoom");
    EXPECT_FALSE(node(findIn<MailDialogCell>(thread), "m_deleteBtn1")->isVisible());
}

TEST_F(ChatPlay, AnAlliancesPageLeadsToItsCommentBoard)
{
    auto* page = openPanel<CheckAllianceInfoView>(&AllianceInfo::own());
    press(page, "onCommentClick");
    pass(1s);
    EXPECT_THAT(findAll<ChatCell>(top<ChatView>()), SizeIs(2));
    picture("ChatBoardOfAlliance");
}

TEST_F(ChatPlay, MishapsLeaveNothingLocked)
{
    // Takes the command to be disturbed, the visit to play and a step that restores the start.
    // Without emptying m_allianceList, messages from one run would still be there in the next.
    survivesMishaps(
        "chat.get",
        [this]
        {
            auto* panel = openPanel<ChatView>(2, "", 0);
            pass(1s);
            EXPECT_TRUE(panel);
            closeAll();
        },
        [] { ChatController::getInstance()->m_allianceList.clear(); });
}
} // namespace
