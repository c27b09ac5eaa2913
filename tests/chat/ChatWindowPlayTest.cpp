/*
 * Plays the chat window against a running game and a test server. A test opens the window by a tap
 * on m_chatBG or reports its return through comesBackTo(), then calls natives as the window would.
 * Game time has to pass before most results can be checked, so the helpers end with pass().
 * Results are read from three sides: asked() for the calls the game made to the window,
 * Window::holds() for the records the window has, and server.sent() for the requests.
 */
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "Net/push/SessionPushes.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/director/Director.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Told.h"
#include "kit/Window.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/mail/ReportParts.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
/** Whose chat and mail open in the shell's window. */
class ChatWindowPlay : public Player
{
protected:
    // The switches are changed on the server before logInAgain(), so the session under test is one
    // that began with them.
    void SetUp() override
    {
        Player::SetUp();
        Server::changesPlayer(R"({"dataConfig": {
            "function_on": {"k2": 1}, "function_on2": {"k6": 1}, "function_on3": {"k5": 1}}})");
        logInAgain();
    }
    // The half second lets the request go out and its answer come back, so callers can check the
    // server and the window right after the call.
    void act(const std::string& native, const std::string& arguments)
    {
        Window::call(native, arguments);
        pass(500ms);
    }
    /** The window hands the screen back, and the game does what it was asked for. */
    void comesBackTo(const std::string& action, const std::string& arguments)
    {
        // The action is stored first because onResume is what carries it out. The arguments come
        // as a bare list without brackets and are spliced in behind the action: showPlayerInfo
        // with "1000003", "", "", true becomes ["showPlayerInfo", "1000003", "", "", true].
        Window::call("setActionAfterResume", json("[?, ...]", action, arguments));
        Window::call("onResume", "[0]");
        pass(2s);
    }
    static std::string readable(const char* type)
    {
        // The demangler allocates its result with malloc, hence free as the deleter. The text is
        // copied into the returned string before the buffer goes. The type must be a name as
        // typeid gives it, since for others the demangler returns null.
        const std::unique_ptr<char, decltype(&free)> name(
            abi::__cxa_demangle(type, nullptr, nullptr, nullptr), free);
        return name.get();
    }
    static std::string popup()
    {
        // Dereferencing inside typeid yields the class of the object itself, so a case can name
        // the derived popup. With no popup open the answer is an empty string, which the tests use
        // as "nothing opened".
        const PopupBaseView* view = top();
        return view ? readable(typeid(*view).name()) : "";
    }
};

TEST_F(ChatWindowPlay, ThePlayerWritesInTheWindowAndComesBackToItFromAProfile)
{
    UIComponent* hud = UIComponent::getInstance();
    hud->changeChatChannel(0);
    tap(hud, "m_chatBG");
    ASSERT_THAT(asked("showChatActivityFrom2dx"), ElementsAre("80|0|3|false|true|false"));
    EXPECT_TRUE(ChatServiceGlintbox::isChatShowing);
    EXPECT_THAT(Window::holds("0"), Contains(HasSubstr("Who has seen the merchant?")));

    // The emoji lies outside the 16-bit range and is a surrogate pair in Java, so finding it
    // unchanged at the server and in the window shows that both directions keep it. The 1234 comes
    // back as sendLocalTime of the same message.
    act("sendChatMessage", R"(["Who sells wood? 🪵", 0, 1234])");
    EXPECT_EQ(server.sent("chat.country").at(0)["msg"], "Who sells wood? 🪵");
    EXPECT_EQ(Window::holds("0").back(), "Who sells wood? 🪵");
    EXPECT_EQ(Window::holds("0", "sendLocalTime").back(), "1234");
    // One isSelfMsg for each message: a record lacking the field would make this list shorter than
    // the other.
    EXPECT_EQ(Window::holds("0", "isSelfMsg").size(), Window::holds("0").size());

    // Ids are joined with a bar, and the names are expected in the order of the ids.
    act("getMultiUserInfo", R"(["1000003|1000051"])");
    EXPECT_THAT(Window::holds("users", "userName"), ElementsAre("Tobren", "Torvald"));

    // Closing the profile has to lead back to the window by itself. The second opening differs
    // from the first only in its fourth value, which is now true.
    comesBackTo("showPlayerInfo", R"("1000003", "", "", true)");
    EXPECT_FALSE(ChatServiceGlintbox::isChatShowing);
    EXPECT_THAT(asked("onReturn2dxGame"), SizeIs(1));
    EXPECT_EQ(popup(), "GeneralsPopupView");
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(asked("showChatActivityFrom2dx"),
                ElementsAre("80|0|3|false|true|false", "80|0|3|true|true|false"));
    EXPECT_TRUE(ChatServiceGlintbox::isChatShowing);
}

/** It covers the game like any other app. */
TEST_F(ChatWindowPlay, OthersAreReadInTheWindowWhileItIsOpen)
{
    UIComponent* hud = UIComponent::getInstance();
    hud->changeChatChannel(0);
    tap(hud, "m_chatBG");
    // With this flag set the chat message still gets through to the window, while the player.info
    // push must leave the name as it was. GlobalData is shared, so the flag is put back before the
    // checks.
    GlobalData::shared()->inBackground = true;
    push("push.chat",
         R"({"senderUid": "ada", "senderName": "Ada", "type": 0, "post": 0, "msg": "Me!", "seqId": 99})");
    push("player.info", R"({"name": "Anna"})");
    GlobalData::shared()->inBackground = false;
    EXPECT_EQ(Window::holds("0").back(), "Me!");
    EXPECT_NE(GlobalData::shared()->playerInfo.name, "Anna");
}

TEST_F(ChatWindowPlay, WhatIsWrittenReachesTheServerThoughTheGameStandsStill)
{
    UIComponent* hud = UIComponent::getInstance();
    hud->changeChatChannel(0);
    tap(hud, "m_chatBG");
    constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
    JavaBridge::run({renderer, "nativeOnPause", "()V"});
    // Called directly and not through act(), which would let game time pass: the message has to
    // reach the server while the renderer is still paused.
    Window::call("sendChatMessage", R"(["Who sells wood?", 0, 1234])");
    EXPECT_THAT(server.sent("chat.country"), SizeIs(1));
    JavaBridge::run({renderer, "nativeOnResume", "()V"});
}

TEST_F(ChatWindowPlay, WhatTheWindowAsksForOpensInTheGame)
{
    // Which of the four arguments counts depends on the action: showPlayerInfo has its id in the
    // first, showEquipment in the third. An empty popup name means that nothing may open, as for a
    // mail that is not stored or the unknown action "dance".
    const struct
    {
        const char* action;
        const char* arguments;
        const char* popup;
    } cases[] = {
        {"showPlayerInfo", R"("1000051", "", "", false)", "GeneralsPopupView"},
        {"joinAlliance", R"("1000003", "", "", false)", "CheckAllianceInfoView"},
        {"viewBattleReport", R"("1000002", "", "battle", false)", "BattleReportMailPopUpView"},
        {"showEquipment", R"("", "", "1001112", false)", "EquipInfoView"},
        {"showMailPopup", R"("no such mail", "", "", false)", ""},
        {"dance", R"("", "", "", false)", ""},
    };
    for (const auto& each : cases)
    {
        comesBackTo(each.action, each.arguments);
        EXPECT_EQ(popup(), each.popup) << each.action;
        picture(std::string("Window-") + each.action);
        // A popup left over from one case would be taken for the result of the next, above all
        // where none is expected.
        closeAll(500ms);
    }
    // The last two actions are checked by their effect and not by a popup: one by the request it
    // sends, the other by the world map, which is awaited because a scene change has no fixed
    // length.
    comesBackTo("inviteJoinAlliance", R"("1000051", "Torvald", "", false)");
    EXPECT_EQ(server.sent("al.invite").at(0)["playerId"], "1000051");
    comesBackTo("gotoCoordinate", R"("600", "601", "", false)");
    await([] { return WorldMapView::instance() != nullptr; });
}

TEST_F(ChatWindowPlay, TheWindowDoesNotWaitForWhatTheClosedPopupHadAskedFor)
{
    // The answer is held back so that the popup closes while its request is still open. This test
    // never taps the chat, so the single opening counted below is the return to the window.
    Server::holds("get.power.info");
    comesBackTo("showPlayerInfo", R"("1000001", "", "", true)");
    EXPECT_EQ(popup(), "RoleInfoView");
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(asked("showChatActivityFrom2dx"), SizeIs(1));
    Server::releases("get.power.info");
}

/** However late his profile has come, and unless a report has led him to the map. */
TEST_F(ChatWindowPlay, TheWindowOpensOnlyForWhoComesBackToIt)
{
    // Asks anew at each use. Nobody taps the chat in this test, so the count starts at 0 and each
    // return to the window adds 1.
    const auto opened = [this] { return asked("showChatActivityFrom2dx").size(); };
    PopupViewController* shown = PopupViewController::getInstance();
    // The profile's data stays away for 10 seconds, so the popup appears long after the resume.
    // Closing it must still lead back to the window.
    Server::holds("get.user.info");
    comesBackTo("showPlayerInfo", R"("1000003", "", "", true)");
    pass(10s);
    Server::releases("get.user.info");
    pass(1s);
    EXPECT_EQ(popup(), "GeneralsPopupView") << "late";
    shown->goBackPopupView();
    pass(1s);
    EXPECT_EQ(opened(), 1u);

    comesBackTo("showPlayerInfo", R"("1000051", "", "", true)");
    EXPECT_EQ(popup(), "GeneralsPopupView");
    // Going to the tile drops the pending return: the popups are closed afterwards, yet the count
    // stays at 1.
    goToReportTile(WorldController::getIndexByPoint({600, 601}), {600, 601});
    closeAll(1s);
    EXPECT_EQ(opened(), 1u) << "he is on the map";
}

TEST_F(ChatWindowPlay, TheWindowHearsOfNewLogInDataAndKeepsItsPlaceAmongTheMessages)
{
    const auto told = [this]
    { return std::pair(asked("onPlayerChanged").size(), asked("setPlayerAllianceInfo").size()); };
    // Logging in has already made some of these calls, so the test compares with the counts from
    // before and expects exactly one more of each.
    const auto [players, alliances] = told();
    // An arbitrary mark; renewed log-in data must not reset it.
    ChatServiceGlintbox::m_curSendMailIndex = 7;
    LogInData::shared()->renew();
    pass(1s);
    EXPECT_EQ(told(), std::pair(players + 1, alliances + 1));
    EXPECT_EQ(ChatServiceGlintbox::m_curSendMailIndex, 7);
}

TEST_F(ChatWindowPlay, WhoMayNotUseTheHornIsToldInTheGame)
{
    UIComponent::getInstance()->changeChatChannel(0);
    tap(UIComponent::getInstance(), "m_chatBG");
    // The ban is stored as a moment in server time and the native answers with the seconds left,
    // hence 90 below.
    ChatController::getInstance()->setNoticeBanTime(serverTime() + 90);
    constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
    JavaBridge::run({renderer, "nativeOnPause", "()V"}); // the window covers the game
    EXPECT_EQ(Window::call("getHornBanedTime"), "90");
    // Closing the window cannot wait for a frame, as the renderer is paused. The dialog can, and
    // is looked for only after the resume.
    EXPECT_THAT(asked("exitChatActivityFrom2dx"), SizeIs(1)) << "at once";
    JavaBridge::run({renderer, "nativeOnResume", "()V"});
    pass(1s);
    EXPECT_THAT(testing::PrintToString(takeDialog()), HasSubstr(localText("105334")));
}

TEST_F(ChatWindowPlay, WhoIsThrownOutComesBackToTheFarewell)
{
    UIComponent::getInstance()->changeChatChannel(0);
    tap(UIComponent::getInstance(), "m_chatBG");
    ASSERT_TRUE(ChatServiceGlintbox::isChatShowing);
    // The flag must fall with the push itself, since no time passes before the check.
    server.pushes("user.same", "{}");
    EXPECT_FALSE(ChatServiceGlintbox::isChatShowing);
    EXPECT_TRUE(hasSessionEnded());
    closeAll();
    // The director is shared, so it is set running again before the test ends.
    Director::shared()->resume();
}

TEST_F(ChatWindowPlay, ARoomIsFoundedNamedFilledAndLeft)
{
    // Gives the latest call only, so the method must have been called at least once.
    const auto told = [this](const char* method) { return asked(method).back(); };
    act("changeMailListSwitch", "[true]"); // the window lists the rooms
    act("createChatRoom", R"(["Tobren, Torvald", "1000003|1000051", "", "Welcome!"])");
    EXPECT_EQ(server.sent("chat.room.mk").at(0)["name"], "Tobren, Torvald");
    ValueArray* ids = MailController::getInstance()->getChatRoomIdArray();
    // An assertion that stops the test, because the id read next, and the stored mail looked up
    // with it, are used in the steps that follow.
    ASSERT_EQ(ids->count(), 1);
    const std::string id = ids->getText(0);
    ASSERT_TRUE(storedMail(id));
    EXPECT_THAT(Window::holds(id), ElementsAre(HasSubstr("invited Tobren、Torvald"), "Welcome!"));
    EXPECT_THAT(told("setChannelMemberArray"), EndsWith("_1000003_1000051|Tobren, Torvald"));
    EXPECT_THAT(asked("onCreateChatroomSuccess"), SizeIs(1));

    act("modifyChatRoomName", json(R"([?, "Traders"])", id));
    EXPECT_EQ(told("notifyChatRoomNameChanged"), "Traders");
    EXPECT_EQ(storedMail(id)->fromName, "Traders");
    // The last value tells joining from leaving: true for the member invited here, false for the
    // one removed below.
    act("inviteChatRoomMember", json(R"([?, "Mirela", "1000002"])", id));
    EXPECT_EQ(told("updateChannelMemberArray"), "3|" + id + "|1000002|true");
    act("kickChatRoomMember", json(R"([?, "Tobren", "1000003"])", id));
    EXPECT_EQ(told("updateChannelMemberArray"), "3|" + id + "|1000003|false");
    act("sendChatRoomMsg", json(R"([?, "Iron for wood?", "77"])", id));
    EXPECT_EQ(Window::holds(id).back(), "Iron for wood?");

    // Older messages come with the newest first.
    act("getChatRoomMsgRecord", json("[?, 1, 2]", id));
    // The founding left two entries, the invitation and then "Welcome!". Fetched newest first,
    // "Welcome!" stands before the invitation, which makes it the last but one of eight, at index
    // 6.
    const std::vector<std::string> all = Window::holds(id);
    ASSERT_THAT(all, SizeIs(8));
    EXPECT_EQ(all[6], "Welcome!");
    EXPECT_EQ(told("postChannelNoMoreData"), "3|true");

    // Leaving is confirmed to the window by a member flag of false for this room.
    act("quitChatRoom", json("[?]", id));
    EXPECT_EQ(told("postIsChatRoomMemberFlag"), id + "|false");
}
} // namespace
