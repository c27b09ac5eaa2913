/*
 * Checks the rules of the chat with the server's part played by hand: push brings in a message,
 * reply answers a command that is waiting, and server.sent tells what has gone out. Between these
 * steps the tests look at ChatController's lists, at the batches it stages for the window and at
 * the rows, menus and dialogs on show. The order of the steps is often the point, for instance
 * when an answer arrives after the rows have changed or another board has been opened. Message
 * times and the ends of bans are given in milliseconds.
 */
#include "Ext/Everyday.h"
#include "alliance/Ally.h"

#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/command/ChatHistoryCommands.h"
#include "Net/command/ChatRoomCommands.h"
#include "Net/command/CountryChatCommand.h"
#include "controller/ChatController.h"
#include "controller/PopupViewController.h"
#include "controller/SeaMonsterController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/ChatMailInfo.h"
#include "model/ItemId.h"
#include "view/popup/chat/ChatCell.h"
#include "view/popup/chat/ChatFunView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"

namespace
{
// The player belongs to an alliance when a test begins; leave and join change that on the way.
class Chat : public Ally
{
protected:
    static ChatController* chat() { return ChatController::getInstance(); }
    // Lets a frame go by, so that the message has been dealt with when push returns.
    void push(const std::string& params)
    {
        server.pushes("push.chat", params);
        frame();
    }
    /** Of so many messages, the newest first, in a room with these members. */
    static std::string page(int first, int count, const std::string& room = "")
    {
        std::string list;
        // Counts downwards: page(36, 8) gives the seqIds 36 to 29, with times from 36000 to 29000
        // and texts from "Hello 36" to "Hello 29".
        for (int i = 0; i < count; ++i)
            list += (i ? ", " : "") +
                    json(R"({"senderUid": "ada", "senderName": "Ada", "type": 2, "seqId": ?, "time": ?,
                    "msg": ?})",
                         first - i, (first - i) * 1000, "Hello " + std::to_string(first - i));
        // With an empty room this is a page as chat.get answers it; with a room's type and id it
        // is one entry for the rooms of chat.get.new.
        return json(R"({..., "msg": [...]})", room, list);
    }
    /** From the top. */
    static std::string menuOf(const ChatInfo& message, int type)
    {
        // Joins the titles with "|" and marks a button that can't be pressed with " (off)", so one
        // comparison covers wording, order and state.
        ChatFunView* menu = ChatFunView::create(message, type);
        std::string titles;
        for (Button* button : findDownwards<Button>(menu))
            titles += (titles.empty() ? "" : "|") + button->getCurrentTitle() +
                      (button->isEnabled() ? "" : " (off)");
        return titles;
    }
};

TEST_F(Chat, WhatArrivesIsKeptUnlessItsSenderIsBlocked)
{
    data().chatShieldInfo.addToList(serverData(R"({"other": "troll", "uuid": "b1", "name": "Troll"})"));
    push(R"({"senderUid": "ada", "senderName": "Ada", "type": 0, "msg": "First", "seqId": 7})");
    // A push goes to the end of the list whatever its seqId: 5 arrives after 7 and stays behind
    // it.
    push(R"({"senderUid": "ada", "senderName": "Ada", "type": 0, "msg": "Late", "seqId": 5})");
    push(R"({"senderUid": "troll", "type": 0, "msg": "Unheard", "seqId": 8})");
    // Differs from the one before by post 6, which gets a message through even though its sender
    // is blocked.
    push(R"({"senderUid": "troll", "type": 0, "post": 6, "msg": "Paid for", "seqId": 9})");
    push(R"({"senderUid": "bo", "type": 2, "leave_flag": 1, "msg": "Bo has left", "seqId": 1})");
    // Without a type it belongs to no channel and must show up in neither list.
    push(R"({"senderUid": "bo", "msg": "Without a channel"})");
    std::string kept;
    for (const ChatInfo& message : chat()->m_countryList)
        kept += message.msg + "|";
    EXPECT_EQ(kept, "First|Late|Paid for|");
    EXPECT_EQ(chat()->m_lastCountryMsg.msg, "Paid for");
    EXPECT_THAT(chat()->m_allianceList, SizeIs(1)) << "an officer hears of it";
    // Lowers the rank, so that the same news is no longer kept. Its seqId is a new one, 2, so it
    // can't have been left out as already known.
    player().allianceInfo.rank = 2;
    push(R"({"senderUid": "bo", "type": 2, "leave_flag": 1, "msg": "Bo has left", "seqId": 2})");
    EXPECT_THAT(chat()->m_allianceList, SizeIs(1));
}

TEST_F(Chat, WhatWasMissedJoinsTheRestOnceAndAtItsPlace)
{
    const auto held = [](const ChatInfos& messages)
    {
        std::string all;
        for (const ChatInfo& message : messages)
            all += std::to_string(message.seqId) + " ";
        return all;
    };
    // Leaves a gap between 30 and 35 for the page to fill.
    for (const int seqId : {30, 35})
        push(json(R"({"senderUid": "ada", "type": 2, "msg": "Hello", "seqId": ?})", seqId));
    chat()->sendRequestChatFromAndroid(2);
    // Covers 29 to 36: the known 30 and 35 must not be doubled, 31 to 34 go between them, 29 in
    // front and 36 at the end.
    reply("chat.get", page(36, 8));
    EXPECT_EQ(held(chat()->m_allianceList), "29 30 31 32 33 34 35 36 ");
    chat()->getNewMsg("");
    // Brings 37, 36 and 35, of which only 37 is new.
    reply("chat.get.new", json(R"({"rooms": [...]})", page(37, 3, R"("type": 1, "id": "a1")")));
    EXPECT_EQ(held(chat()->m_allianceList), "29 30 31 32 33 34 35 36 37 ");

    // The block works from its answer on: 38 is dropped, while the nine messages already held
    // stay.
    chat()->shieldPlayer("ada");
    reply("chat.lock", R"({"chatShield": [{"uuid": "b1", "other": "ada", "name": "Ada"}]})");
    push(R"({"senderUid": "ada", "type": 2, "msg": "No!", "seqId": 38})");
    EXPECT_EQ(held(chat()->m_allianceList), "29 30 31 32 33 34 35 36 37 ") << "what was said stays";
    chat()->sendRequestChatFromAndroid(2);
    // A full page of 20, all from the blocked player, so nothing of it is kept. The next page is
    // then asked for without another call. Its start counts places from the newest message and not
    // seqIds: 9 held and 20 passed over make 29.
    reply("chat.get", page(28, 20));
    EXPECT_EQ(server.sent("chat.get").back()["start"], "29") << "others' lie behind hers";
    // A single message is less than a full page, so the search ends here and the last start
    // remains 29.
    reply("chat.get", R"({"msg": [{"senderUid": "bo", "type": 2, "msg": "Hello", "seqId": 8}]})");
    EXPECT_EQ(held(chat()->m_allianceList), "8 29 30 31 32 33 34 35 36 37 ");
    EXPECT_EQ(server.sent("chat.get").back()["start"], "29") << "there are no more";
}

TEST_F(Chat, ABlockedPlayersMessagesDontComeBackWithAPageOrALogIn)
{
    data().chatShieldInfo.addToList(serverData(R"({"other": "troll", "uuid": "b1", "name": "Troll"})"));
    // Each case names a command that brings messages, the call that sends it and the frame of its
    // answer. The same three messages are put in for [...], so all three ways have to apply the
    // same rule.
    const struct
    {
        const char* command;
        std::function<void()> ask;
        const char* answer;
    } cases[] = {{"chat.get", [] { chat()->sendRequestChatFromAndroid(0); }, R"({"msg": [...]})"},
                 {"chat.get.by.seq",
                  [] { (new GetMsgBySeqIdCommand(1, 20, 0, "kingdom"))->sendAndRelease(); },
                  R"({"msg": [...]})"},
                 {"chat.get.new", [] { chat()->getNewMsg(""); },
                  R"({"rooms": [{"type": 0, "id": "kingdom", "msg": [...]}]})"}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.command);
        // Emptied for each case, otherwise messages from the one before would be counted again or
        // taken for known.
        chat()->m_countryList.clear();
        chat()->m_chatMsgStage->clear();
        each.ask();
        reply(each.command,
              json(each.answer, R"({"senderUid": "troll", "type": 0, "msg": "Unheard", "seqId": 9},
            {"senderUid": "troll", "type": 0, "post": 6, "msg": "Paid for", "seqId": 8},
            {"senderUid": "ada", "type": 0, "msg": "Heard", "seqId": 7})"));
        std::string kept;
        for (const ChatInfo& message : chat()->m_countryList)
            kept += message.msg + "|";
        // The answer has the newest first, the list the oldest: 7 comes before 8, and 9 is dropped
        // for its blocked sender.
        EXPECT_EQ(kept, "Heard|Paid for|");
        // The stage is a second way out to the window, so it is counted too. It holds arrays of
        // messages, and their sizes must add up to 2. The cast to a reference throws if an entry
        // is anything else.
        int inWindow = 0;
        for (const ValueDict::Entry& batch : *chat()->m_chatMsgStage)
            inWindow += dynamic_cast<ValueArray&>(*batch.value).count();
        EXPECT_EQ(inWindow, 2);
    }
}

TEST_F(Chat, ACallToASeaMonsterIsAnsweredByATapAndItsCallersPictureHasTheMenu)
{
    SeaMonsterController::getInstance()->m_krakenMaxCnt = 3;
    // With post 8 the msg is no text for the reader but the monster's id. The row shows text
    // 7100271 in its place, offers no translation, and sends "monster-7" back when tapped.
    push(
        R"({"senderUid": "ada", "senderName": "Ada", "type": 2, "post": 8, "msg": "monster-7", "seqId": 1})");
    auto* panel = openPanel<ChatView>(2, "", 0);
    picture("ChatCallToMonster");
    auto* row = findIn<ChatCell>(panel);
    EXPECT_THAT(shownTexts(row), testing::HasSubstr(localText("7100271")));
    EXPECT_FALSE(node(row, "m_translateNode")->isVisible());
    // The picture lies within the row, so its tap must open the menu without also counting as an
    // answer to the call.
    tap(row, "m_picNode", 500ms);
    ASSERT_TRUE(top<ChatFunView>());
    PopupViewController::getInstance()->removePopupView(top());
    // Lets the menu disappear before the row beneath it is tapped.
    pass(500ms);
    EXPECT_THAT(server.sent("al.kraken.apply"), IsEmpty());
    tap(row, "m_msgLabel", 1s);
    ASSERT_THAT(server.sent("al.kraken.apply"), SizeIs(1));
    EXPECT_EQ(server.sent("al.kraken.apply")[0]["uuid"], "monster-7");
    EXPECT_EQ(popups(), 0) << "the port is to be seen";
}

TEST_F(Chat, OlderMessagesComeByPullingTheListDown)
{
    auto* panel = openPanel<ChatView>(2, "", 0);
    // Places are counted from the newest message: the first page ends at 19, the next one starts
    // at 20.
    EXPECT_EQ(server.sent("chat.get").at(0)["end"], "19");
    // Brings 60 down to 41, so the oldest, "Hello 41", comes to the front.
    reply("chat.get", page(60, 20));
    ASSERT_THAT(chat()->m_allianceList, SizeIs(20));
    EXPECT_EQ(chat()->m_allianceList.front().msg, "Hello 41");
    pass(100ms);
    auto* list = findIn<ListView>(panel);
    EXPECT_EQ(list->getContentOffset().y, 0) << "shows the newest";

    // Goes to the end with the oldest row first, as that is where older messages are asked for,
    // and then drags the finger from y 800 down to 400.
    const auto pull = [&]
    {
        list->setContentOffset(list->minContainerOffset());
        pass(100ms);
        drag({320, 800}, {320, 400}, 500ms);
    };
    pull();
    ASSERT_THAT(server.sent("chat.get"), SizeIs(2));
    EXPECT_EQ(server.sent("chat.get").at(1)["start"], "20");
    picture("ChatPulled");
    // Locked while a page is on its way. An error, a page with messages and an empty one must each
    // unlock it again, or the player could no longer scroll.
    EXPECT_FALSE(list->isTouchEnabled());
    reply("chat.get", R"({"errorCode": "E1"})");
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(list->isTouchEnabled()) << "he can read on";
    pass(1s);
    pull();
    // 19 messages, 40 down to 22, are one fewer than a full page. That marks the end of the
    // history, and the next pull sends nothing.
    reply("chat.get", page(40, 19));
    EXPECT_FALSE(chat()->m_hasMoreAlliance);
    EXPECT_EQ(chat()->m_allianceList.front().msg, "Hello 22");
    pass(1s);
    pull();
    EXPECT_THAT(server.sent("chat.get"), SizeIs(3)) << "there are no more";

    chat()->m_hasMoreAlliance = true; // the last page was a whole one
    pull();
    EXPECT_FALSE(list->isTouchEnabled());
    // Adds no row, so the list has to be unlocked although there is nothing new to lay out.
    reply("chat.get", R"({"msg": []})");
    EXPECT_TRUE(list->isTouchEnabled());
}

TEST_F(Chat, AnEmptyPageEndsTheHistoryOfThatAllianceOnly)
{
    openPanel<ChatView>(2, "", 0);
    reply("chat.get", R"({"msg": []})");
    // The result tells whether there was anything to ask for; after an empty page there isn't.
    EXPECT_FALSE(chat()->sendRequestChat(2));
    // Changing the alliance must drop the mark for the end, for the new one has a history of its
    // own.
    leave();
    join();
    EXPECT_TRUE(chat()->sendRequestChat(2));
}

TEST_F(Chat, AnAnswerIsNotTakenForTheMessageThatItsRowShowsByThen)
{
    leave();
    push(
        R"({"senderUid": "ada", "senderName": "Ada", "type": 0, "post": 3, "allianceId": "a2", "asn": "WLF", "inviteAlliance": "Wolfpack"})");
    auto* panel = openPanel<ChatView>(0, "", 0);
    // Looks for the name at each call, since a row may show another message by then. The return
    // type is spelled out because the two returns, a node and nullptr, would not agree on one.
    const auto joinButtonOf = [&](const std::string& name) -> Node*
    {
        for (ChatCell* row : findDownwards<ChatCell>(panel))
            if (shownTexts(row).find(name) != std::string::npos)
                return node(row, "m_joinBtn");
        return nullptr;
    };
    picture("ChatInvitations");
    touch(joinButtonOf("Wolfpack"));
    ASSERT_THAT(server.sent("al.apply"), SizeIs(1));
    // Older messages take the first rows.
    chat()->sendRequestChatFromAndroid(0);
    // Arrives before the answer to al.apply, so that the row tapped for Wolfpack can be showing
    // Bears when that answer comes.
    reply("chat.get", R"({"msg": [{"senderUid": "bo", "type": 0, "post": 3, "msg": "Bears"}]})");
    pass(100ms);
    reply("al.apply", "{}");
    // An answer applied to the row instead of the message would hide this button, though nobody
    // has applied to the Bears.
    EXPECT_TRUE(joinButtonOf("Bears")->isVisible());
    // The dialog still names the alliance he applied to, not the one now shown in its place.
    EXPECT_EQ(readDialog(), "You have applied to WLF.");
}

TEST_F(Chat, ARowThatHasShownAReportHasTheLayoutsButtonAgain)
{
    leave();
    push(R"({"senderUid": "ada", "senderName": "Ada", "type": 0, "post": 3, "msg": "Join us!"})");
    auto* panel = openPanel<ChatView>(0, "", 0);
    // Kept for the whole test: each channel has one message, so the same row and button serve for
    // both.
    auto* button = dynamic_cast<Button*>(node(findIn<ChatCell>(panel), "m_joinBtn"));
    // The background from the layout, remembered by its address. A report puts another one in its
    // place, and the way back to the kingdom must restore this very sprite.
    const NineSprite* ground = button->getBackgroundSprite();
    join();
    push(R"({"senderUid": "ada", "senderName": "Ada", "type": 2, "post": 4, "msg": "I won!"})");
    press(panel, "onUnionClick");
    ASSERT_TRUE(button->isVisible());
    EXPECT_NE(button->getBackgroundSprite(), ground);
    leave();
    press(panel, "onCountryClick");
    ASSERT_TRUE(button->isVisible());
    EXPECT_EQ(button->getBackgroundSprite(), ground);
}

TEST_F(Chat, ARowGrowsWithItsTextAndFollowsTheRulesOfTranslation)
{
    const std::string longText =
        "Whoever finds the merchant at the river today should ask him for the price of iron, and tell all of "
        "us "
        "what he said, for there is hardly any left in the whole kingdom and winter comes.";
    // The two literals are joined into one piece, which is put into a message for the kingdom and
    // one for the alliance. Only the type differs, so a difference in what is shown comes from the
    // channel.
    const std::string foreign = R"("senderUid": "ada", "senderName": "Ada", "time": 1000, "msg": "Salut",)"
                                R"( "translationMsg": "Hi", "originalLang": "fr")";
    push(json(R"({"type": 0, ...})", foreign));
    push(json(R"({"type": 2, ...})", foreign));
    // The time is one second after the row before, too close for a time of its own. The next
    // message, at 601000000, comes almost seven days later and shows one.
    push(json(R"({"type": 0, "senderUid": "bo", "senderName": "Bo", "vip": 5, "gmFlag": 5, "time": 2000,
        "msg": ?})",
              longText));
    push(
        R"({"type": 0, "senderUid": "me", "senderName": "Me", "time": 601000000, "msg": "Salut", "translationMsg": "Hi"})");
    // Touches only the alliance's messages: in the kingdom "Salut" still appears as "Hi", while
    // the alliance's row at the end keeps "Salut".
    data().chatTranslateOn = false;
    auto* panel = openPanel<ChatView>(0, "", 0);
    // From the top, which is the order of arrival: rows[0] is Ada's, rows[1] the long one and
    // rows[2] the player's own.
    const auto rows = findDownwards<ChatCell>(panel);
    ASSERT_THAT(rows, SizeIs(3));
    const auto textOf = [&](ChatCell* row) { return text(row, "m_msgLabel"); };
    EXPECT_EQ(textOf(rows[0]), "Hi");
    EXPECT_EQ(textOf(rows[1]), longText);
    EXPECT_EQ(textOf(rows[2]), "Salut") << "his own words";
    EXPECT_GT(node(rows[1], "m_sysBG")->getContentSize().height,
              node(rows[0], "m_sysBG")->getContentSize().height);
    EXPECT_FALSE(node(rows[1], "m_timeNode")->isVisible()) << "a second after the one before";
    EXPECT_TRUE(node(rows[2], "m_timeNode")->isVisible());

    // Each touch switches between the translation and the original, so the second brings "Hi"
    // back.
    touch(node(rows[0], "m_langNode"));
    EXPECT_EQ(textOf(rows[0]), "Salut");
    touch(node(rows[0], "m_langNode"));
    EXPECT_EQ(textOf(rows[0]), "Hi");

    press(panel, "onUnionClick");
    pass(100ms);
    EXPECT_EQ(textOf(findIn<ChatCell>(panel)), "Salut") << "translation is switched off";
}

TEST_F(Chat, AnyBytesAreShownAsText)
{
    // The last text is split into two literals because a \x escape takes in every hex digit that
    // follows; joined, it would swallow the first letters of "backwards".
    const std::vector<std::string> texts = {std::string("broken \xC3\x28 \xF0\x9F"),
                                            "\xF0\x9F\x90\x89 dragons", "[color=ff0000]red[/color] {0} %s %n",
                                            std::string(20000, 'x'),
                                            "\xE2\x80\xAE"
                                            "backwards"};
    for (const int type : {0, 2, 3})
        for (const std::string& text : texts)
        {
            ChatInfo message;
            message.type = type;
            // Every text goes into the name, the picture, the tag and the languages as well as the
            // message, for the rows and the menu use more than msg.
            message.senderUid = message.senderName = message.senderPic = message.asn = message.originalLang =
                text;
            message.msg = message.translationMsg = text;
            // Takes the length of the list so far, so in a list that starts empty the five texts
            // get the posts 0 to 4 and each is laid out as another kind of message.
            message.post = static_cast<int>(chat()->messagesOf(type).size());
            chat()->messagesOf(type).push_back(message);
        }
    for (const std::string& text : texts)
        madeUp({plainLine(text) + ".png"});
    for (const int type : {0, 2})
    {
        auto* panel = openPanel<ChatView>(type, "", 0);
        picture("ChatBytes" + std::to_string(type));
        EXPECT_FALSE(findAll<ChatCell>(panel).empty());
        // Only created and not looked at: getting through it with such texts is the test.
        ChatFunView::create(chat()->messagesOf(type).front(), type);
    }
}

TEST_F(Chat, TheMenuOffersWhatThePlayerMayDo)
{
    ChatInfo message;
    message.senderUid = "ada";
    message.senderName = "Ada";
    message.asn = "NOR";
    message.allianceId = "a2";
    // The end that the menus for another player's message have in common; the cases below differ
    // in what stands before it, or behind it for a moderator.
    const std::string rest = "Copy|Write|View profile";
    EXPECT_EQ(menuOf(message, 0), "Invite to the alliance|Block|" + rest);
    // Names the alliance whose invitation is no longer offered. It counts in channel 0 only; in
    // channel 2 the same message still has the entry.
    chat()->m_checkedAllianceId = "a2";
    EXPECT_EQ(menuOf(message, 0), "Block|" + rest);
    EXPECT_EQ(menuOf(message, 2), "Invite to the alliance|Block|" + rest);
    message.allianceId = player().allianceInfo.uid;
    EXPECT_EQ(menuOf(message, 2), "Invite to the alliance|Block|" + rest) << "also a member";
    chat()->m_checkedAllianceId = "";
    EXPECT_EQ(menuOf(message, 0), "Invite to the alliance|Block|" + rest) << "he was one";
    EXPECT_EQ(menuOf(message, 3), "Invite to the alliance|Block the writer|" + rest);
    // On a board the alliance can be blocked when the writer has none or belongs to another one.
    // The expectation before this loop has the player's own alliance and lacks that entry.
    for (const char* other : {"", "a2"})
    {
        message.allianceId = other;
        EXPECT_EQ(menuOf(message, 3), "Invite to the alliance|Block the writer|Block the alliance|" + rest);
    }
    // With rank 3 a board's menu loses the invitation and both blocks.
    player().allianceInfo.rank = 3;
    EXPECT_EQ(menuOf(message, 3), rest);
    // Without an alliance of his own he can't invite anybody, so the first entry becomes "Join".
    player().setAllianceId("");
    player().gmFlag = 2;
    // Lies a minute ahead, so the ban is still running. With gmFlag 2 its entry can be seen but
    // not pressed, with 3 it can be pressed to lift the ban.
    message.banTime = worldTime() + 60;
    EXPECT_EQ(menuOf(message, 0), "Join|Block|" + rest + "|Banned from the chat (off)");
    player().gmFlag = 3;
    EXPECT_EQ(menuOf(message, 0), "Join|Block|" + rest + "|Banned from the chat");
    message.senderUid = "me";
    EXPECT_EQ(menuOf(message, 0), "Copy");
    // Opened and not just created, once with a single button and once with six, so that both sizes
    // are laid out on the screen.
    open<ChatFunView>(message, 0);
    message.senderUid = "ada";
    open<ChatFunView>(message, 0);
}

TEST_F(Chat, AModeratorBansForAsLongAsHeChooses)
{
    player().gmFlag = 3;
    push(R"({"senderUid": "ada", "senderName": "Ada", "type": 0, "msg": "Buy my gold!", "seqId": 1})");
    auto* menu = open<ChatFunView>(chat()->m_countryList.front(), 0);
    // The ban is the lowest entry. It is looked up at each call, which also makes it follow the
    // variable menu when that is set to a new one.
    const auto banButton = [&] { return findDownwards<Button>(menu).back(); };
    // Older messages push this one to another place.
    chat()->m_countryList.emplace_front();
    touch(banButton());
    pass(500ms);
    auto* dialog = findIn<YesNoDialog>(scene());
    ASSERT_TRUE(dialog);
    touch(node(dialog, "m_box3"));
    touch(node(dialog, "m_btnOk"));
    frame();
    // The box chosen decides the time: m_box3 stands for 10800.
    EXPECT_EQ(server.sent("chat.ban").at(0)["time"], "10800");
    // Goes off as soon as the command is out, before any answer, so a second touch can't send
    // another ban.
    EXPECT_FALSE(banButton()->isEnabled());

    // One minute ahead, in milliseconds. 1000LL makes the product 64 bits wide; today's seconds
    // times 1000 would not fit into 32.
    const long long end = (serverTime() + 60) * 1000LL;
    server.pushes("push.chat.ban", json(R"({"uid": "ada", "banGmName": "Me", "banTime": ?})", end));
    frame();
    // The message was at the front when the menu opened and is at the back now, so the ban has to
    // find it by its sender and not by its former place.
    EXPECT_EQ(chat()->m_countryList.back().banGmName, "Me");
    EXPECT_FALSE(banButton()->isEnabled());
    closeAll();
    // Opened for the banned message, the menu has the same button lift the ban. The touch sends
    // chat.unban without a question.
    menu = open<ChatFunView>(chat()->m_countryList.back(), 0);
    touch(banButton());
    ASSERT_THAT(server.sent("chat.unban"), SizeIs(1));
    reply("chat.unban", R"({"uid": "ada"})");
    EXPECT_EQ(chat()->m_countryList.back().banTime, 0);
}

TEST_F(Chat, TheTranslationIsCutOutOfTheServicesReply)
{
    // Pieces are joined with a space, so "Bonjour. " and "Oui. " come out with two spaces between
    // them. Escaped quotes and line breaks are turned back into the characters. In the fourth row
    // the pieces end in a number, and there the language stays empty although the translation is
    // found. The last four have nothing to find and leave both results empty.
    const struct
    {
        const char* reply;
        const char* language;
        const char* translation;
    } rows[] = {
        {R"([[["Bonjour","Hello","",""]],,"en",,,,1])", "en", "Bonjour"},
        {R"([[["Bonjour. ","Hello. ","",""],["Oui. ","Yes. ","",""]],,"en",,,,1])", "en", "Bonjour.  Oui. "},
        {R"([[["Dis \"oui\"\n","Say yes","",""]],,"en",,,,1])", "en", "Dis \"oui\"\n"},
        {R"([[["Bonjour. ","Hello. ",,,1],["Oui.","Yes.",,,1]],,"en",,,,1])", "", "Bonjour.  Oui."},
        {"[[[\"", "", ""},
        {"<html>no</html>", "", ""},
        {",,,,", "", ""},
        {"", "", ""},
    };
    for (const auto& row : rows)
    {
        // Fresh for each row, so that a result from the row before can't pass for this one's.
        std::string language;
        std::string translation;
        chat()->getTranslateInfo(row.reply, language, translation);
        EXPECT_EQ(language, row.language) << row.reply;
        EXPECT_EQ(translation, row.translation) << row.reply;
    }
}

TEST_F(Chat, TheWindowGetsPlayersAndMessagesInBatches)
{
    std::string users;
    for (int i = 0; i < 45; ++i)
        users += (i ? ", " : "") + json(R"({"uid": ?, "name": "Ada", "rank": "4"})", "u" + std::to_string(i));
    // Asks for one player but is answered with 45: the batches depend on what arrives, not on what
    // was asked for.
    chat()->getMultiUserInfo({"u0"});
    ASSERT_THAT(server.sent("get.user.info.multi"), SizeIs(1));
    reply("get.user.info.multi", json(R"({"uids": [...]})", users));
    // Gives -1 for a batch that isn't there, to tell it from an empty one with 0.
    const auto staged = [](ValueDict* stage, int index)
    {
        const auto* batch = dynamic_cast<ValueArray*>(stage->get(index));
        return batch ? batch->count() : -1;
    };
    ValueDict* stage = chat()->m_userInfoStage;
    // 45 players make two batches of 20 and one of 5, and there is no fourth. As tuples all four
    // sizes appear together in a failure.
    EXPECT_EQ(std::tuple(staged(stage, 0), staged(stage, 1), staged(stage, 2), staged(stage, 3)),
              std::tuple(20, 20, 5, -1));
    // Arrives as the text "4" under rank and is kept under allianceRank, where it can be read as a
    // number.
    EXPECT_EQ(chat()->m_userInfoCache->getDict("u44")->getInt("allianceRank"), 4);

    chat()->getNewMsg("kingdom|40");
    EXPECT_EQ(server.sent("chat.get.new").at(0)["params"], "kingdom|40");
    // Brings 41 and 40. Both join the list, but the window has named 40 as its last, so only 41 is
    // staged for it.
    reply("chat.get.new", json(R"({"rooms": [...]})", page(41, 2, R"("type": 0, "id": "kingdom")")));
    EXPECT_THAT(chat()->m_countryList, SizeIs(2));
    EXPECT_EQ(chat()->m_lastCountryMsg.seqId, 41);
    EXPECT_EQ(staged(chat()->m_chatMsgStage, 0), 1) << "it has the other one";
}

TEST_F(Chat, SomebodysBoardShowsItsNewestCommentLast)
{
    auto* board = openPanel<ChatView>(3, "a1", 0);
    // The server lists the newest first, and the board turns that round: "Two", "One" become
    // "One", "Two", with the new comment below them.
    reply("al.commentview",
          R"({"list": [{"message": "Two", "name": "Bo"}, {"message": "One", "name": "Ada"}]})");
    pass(100ms);
    picture("ChatBoard");
    findIn<InputFieldMultiLine>(board)->setText("Three");
    press(board, "onPostBtnClick");
    reply("al.comment", R"({"comment": "Three"})");
    pass(2s);
    std::string shown;
    for (ChatCell* row : findDownwards<ChatCell>(board))
        shown += text(row, "m_msgLabel") + "|";
    EXPECT_EQ(shown, "One|Two|Three|");
    // The field is empty after the first comment, and still a second command goes out, with an
    // empty text.
    press(board, "onPostBtnClick");
    EXPECT_EQ(server.sent("al.comment").at(1)["comment"], "") << "sent as typed";
}

TEST_F(Chat, EachBoardShowsItsOwnComments)
{
    // Both boards ask for their comments before either has an answer. The first reply belongs to
    // the lower board and must not appear in the one on top.
    auto* first = openPanel<ChatView>(3, "a1", 0);
    auto* second = openPanel<ChatView>(3, "a2", 0);
    reply("al.commentview", R"({"list": [{"message": "Of the first", "name": "Bo"}]})"); // late
    EXPECT_THAT(shownTexts(second), testing::Not(testing::HasSubstr("Of the first")));
    reply("al.commentview", R"({"list": [{"message": "Of the second", "name": "Ada", "senderUid": "u1"}]})");
    pass(100ms);
    EXPECT_THAT(shownTexts(second), testing::HasSubstr("Of the second"));

    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    ASSERT_EQ(top(), first);
    // Coming back to the first board makes it ask again, as the answer meant for it came while it
    // was covered.
    EXPECT_EQ(server.sent("al.commentview").back()["allianceId"], "a1");
    // Covers the board once more, so that this answer too arrives out of sight. This time it is
    // kept for the board and shown on return.
    openPanel<ChatView>(0, "", 0);
    reply("al.commentview", R"({"list": [{"message": "Of the first", "name": "Bo"}]})");
    PopupViewController::getInstance()->goBackPopupView();
    pass(500ms);
    EXPECT_THAT(shownTexts(first), testing::HasSubstr("Of the first"));
    // One for each board and one for the first return; the second return needs none.
    EXPECT_THAT(server.sent("al.commentview"), SizeIs(3)) << "they have come meanwhile";
}

TEST_F(Chat, APlayerWithoutAllianceIsAskedToJoinOne)
{
    leave();
    auto* panel = openPanel<ChatView>(0, "", 0);
    // The alliance's channel can be opened without being in one and then shows the text of E100068
    // in place of messages. It is the same code with which the server refuses to pass on what he
    // writes there.
    press(panel, "onUnionClick");
    pass(100ms);
    picture("ChatWithoutAlliance");
    EXPECT_THAT(shownTexts(panel), testing::HasSubstr(localText("E100068")));
    auto* field = findIn<InputFieldMultiLine>(panel);
    field->setText("Who takes me in?");
    press(panel, "onPostBtnClick");
    reply("al.msg", R"({"errorCode": "E100068"})");
    EXPECT_EQ(field->getText(), "Who takes me in?") << "nobody has heard it";
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), testing::HasSubstr(localText("E100068")));
    press(panel, "onCountryClick");
    // The notice belongs to the alliance's channel and has to go when the row of messages changes
    // to the kingdom's.
    EXPECT_THAT(shownTexts(panel), testing::Not(testing::HasSubstr(localText("E100068"))));
}

TEST_F(Chat, ARefusalOfWhatTheGameSaysByItselfTellsThePlayerNothing)
{
    // Pairs a kind of message with whether its refusal is to be shown. The false ones, 2 and
    // equipmentShare, must fail without a word.
    const std::pair<int, bool> posts[] = {
        {ChatInfo::ownWords, true},        {2, false}, // a greeting
        {ChatInfo::allianceShare, true},   {ChatInfo::battleReportShare, true},
        {ChatInfo::equipmentShare, false}, {ChatInfo::rallyCall, true}};
    for (const auto& [post, isPlayers] : posts)
    {
        (new CountryChatCommand("al.msg", "Hail!", post, "", "", nullptr))->sendAndRelease();
        reply("al.msg", R"({"errorCode": "E100000"})");
        // Without a dialog readDialog gives an empty text, which is what the silent kinds expect.
        EXPECT_EQ(readDialog(), isPlayers ? localText("E100000") : "") << post;
    }
    (new SendChatRoomMsgCommand("Hail!", "hall", ""))->sendAndRelease();
    reply("chat.room.send", R"({"errorCode": "E100000"})");
    EXPECT_EQ(readDialog(), localText("E100000")) << "his own words, in a room";
}

TEST_F(Chat, WhoWritesTooFastIsTold)
{
    chat()->m_chatInterval = 5;
    auto* panel = openPanel<ChatView>(0, "", 0);
    findIn<InputFieldMultiLine>(panel)->setText("Hail!");
    press(panel, "onPostBtnClick");
    // No time passes between the two presses, so the second falls within the interval of 5 and
    // only the first is sent.
    press(panel, "onPostBtnClick");
    EXPECT_EQ(readDialog(), localText("105307"));
    EXPECT_THAT(server.sent("chat.country"), SizeIs(1));
}

TEST_F(Chat, OnlyWhatTheServerHasDoneIsAnnounced)
{
    madeUp({"E1"});
    // Clears earlier hints, so that those read further down come from this test.
    takeHints();
    // The braces in the name look like a placeholder. They have to come through unchanged when the
    // name is put into the announcement.
    chat()->inviteJoinAlliance("ada", "Ada {0}");
    reply("al.invite", R"({"errorCode": "E1"})");
    takeDialog();
    EXPECT_THAT(server.sent("al.msg"), IsEmpty());
    chat()->inviteJoinAlliance("ada", "Ada {0}");
    reply("al.invite", "{}");
    frame();
    // The announcement goes out only after the server has accepted the invitation. It carries a
    // ready-made sentence and, in dialog, the key of the text.
    EXPECT_EQ(server.sent("al.msg").at(0)["msg"],
              "Ada {0} has been invited to our alliance.  (automatic message)");
    EXPECT_EQ(server.sent("al.msg").at(0)["dialog"], "115182");

    chat()->viewDetectReport("ada", "r1");
    reply("mail.read", R"({"result": []})");
    EXPECT_EQ(takeHints(), localText("115299"));
    // Three spaces count as nothing: the call returns false and leaves a hint.
    EXPECT_FALSE(chat()->sendCountryChat("   ", 0, 0, "", "", nullptr));
    EXPECT_EQ(takeHints(), localText("105311"));
}

TEST_F(Chat, ANoticeThatIsNotSentStaysInTheField)
{
    chat()->setIsNoticeOpen(true);
    ToolController::getInstance()->addTool(ItemId::horn, 1, "uuid");
    // With 1 as the last argument the panel opens for notices, so posting brings up a question
    // first.
    auto* panel = openPanel<ChatView>(0, "", 1);
    findIn<InputFieldMultiLine>(panel)->setText("Market day!");
    press(panel, "onPostBtnClick");
    pass(1s);
    // Going back means no: the dialog closes, the chat stays open and keeps what he wrote.
    top<YesNoDialog>()->pressBack();
    EXPECT_EQ(top(), panel);
    EXPECT_EQ(findIn<InputFieldMultiLine>(panel)->getText(), "Market day!");
}

TEST_F(Chat, ANoticeBanIsToldAndKept)
{
    // More than the price of 200, so the notice gets as far as the server and it is the ban that
    // stops it.
    player().gold = 500;
    chat()->setIsNoticeOpen(true);
    chat()->setNoticePrice(200);
    auto* panel = openPanel<ChatView>(0, "", 1);
    findIn<InputFieldMultiLine>(panel)->setText("Market day!");
    press(panel, "onPostBtnClick");
    pass(500ms);
    tap(findIn<YesNoDialog>(scene()), "m_btnOk", 500ms);
    // 90 seconds ahead, in milliseconds. The dialog shows what is left of it as 00:01 and about 30
    // seconds; the expectation leaves the seconds open, since the clock may have moved on.
    const long long end = (serverTime() + 90) * 1000LL;
    reply("chat.notice", json(R"({"errorCode": "105334", "noticeBanTime": ?})", end));
    EXPECT_THAT(readDialog(), testing::HasSubstr("00:01:"));
    // A refused notice costs nothing.
    EXPECT_EQ(player().gold, 500);
    // A new panel, to show that the ban is remembered outside the one that was told of it. The
    // post stops before the server, and the count stays at 1.
    panel = openPanel<ChatView>(0, "", 1);
    findIn<InputFieldMultiLine>(panel)->setText("Market day!");
    press(panel, "onPostBtnClick");
    pass(500ms);
    EXPECT_THAT(server.sent("chat.notice"), SizeIs(1));
}
} // namespace
