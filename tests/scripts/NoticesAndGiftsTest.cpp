/*
 * Checks the line of chat notices and server-stop countdowns that a script pack draws, and the
 * rule for giving a pack to another player. The fixture writes a one-function pack into the test's
 * folder, then sets the versions the controller compares. Messages go in through say and
 * countdowns through announce; pass moves the time on, and shown or countdown reads what the
 * notice container holds at that moment. The notices share one controller, so their order and the
 * flags set between the calls decide what is drawn next.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Net/ServerSwitch.h"
#include "controller/ChatController.h"
#include "controller/LuaController.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "kit/Feature.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Window.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/dialogs/TipsView.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace
{
/** A pack whose banners are plain labels that stay for ten seconds. */
class Notices : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        renew(scripts()); // in this test's folder
        std::filesystem::create_directories(scripts()->getLuaPath());
        CCFileUtils::writeFile(scripts()->getLuaPath() + "/luaVersion.bin",
                               "1\nfiles=main\nnoticeFiles=main.lua\n");
        // The script puts two labels into the container, the full text and a "small" one, and the
        // game picks which of them shows. The 10 it returns is the notice's time in seconds, which
        // the waits of 10 and 11 seconds below rely on.
        CCFileUtils::writeFile(scripts()->getLuaFile(), R"(
            function addChatNotice(notice, folder, seconds)
                local container = LuaController:getInstance():getChatNoticeContainer()
                container:addChild(SystemLabel:create(notice.msg, '', 20), 0, 99999)
                container:addChild(SystemLabel:create('small ' .. notice.msg, '', 20), 0, 99998)
                return 10
            end)");
        UserDefaults::shared()->setText("lua_client_version", "1.0");
        // Renewed again now that the files and the saved version are in place. The server's
        // version is set afterwards, on the controller that the tests then use, and equals the
        // saved one.
        renew(scripts());
        scripts()->m_serverVersion = "1.0";
        ChatController::getInstance()->setIsNoticeOpen(true);
    }

    static LuaController* scripts() { return LuaController::getInstance(); }
    static void say(const std::string& text, const std::string& tag = "")
    {
        ValueDict* notice = ValueDict::create();
        notice->set("msg", text);
        notice->set("tag", tag);
        scripts()->addChatNotice(notice);
    }
    static FlySystemUpdateHint* countdown()
    {
        return findIn<FlySystemUpdateHint>(scripts()->getChatNoticeContainer());
    }
    static std::string shown() { return shownTexts(scripts()->getChatNoticeContainer()); }
    void announce(FlyHintType type, int seconds, const std::string& text = "")
    {
        // The hint takes its end in milliseconds, while serverTime counts seconds. A negative
        // number of seconds gives an end that has already passed.
        const double end = (serverTime() + seconds) * 1000.0;
        CCCommonUtils::flySystemUpdateHint(end, true, text, type);
    }
};

TEST_F(Notices, MessagesFollowEachOtherAndPopupsGetTheSmallForm)
{
    say("one\ntwo");
    // Both messages carry the same tag, so the second takes the place of the first while they
    // wait: "at 1:1" never shows, and "at 2:2" follows "one  two".
    say("at 1:1", "alliance_mark");
    say("at 2:2", "alliance_mark");
    EXPECT_EQ(shown(), "one  two");
    open<TipsView>("A tip", 1);
    EXPECT_EQ(shown(), "small one  two");
    closeAll();
    EXPECT_EQ(shown(), "one  two");
    pass(10s);
    EXPECT_EQ(shown(), "at 2:2");
    pass(11s);
    EXPECT_EQ(shown(), "");

    say("a");
    say("b");
    // Drops the notice on display and the waiting one alike; the 11 seconds afterwards would bring
    // up "b" if it were still in the line.
    scripts()->clearChatNotice();
    EXPECT_EQ(shown(), "");
    pass(11s);
    EXPECT_EQ(shown(), "");
}

TEST_F(Notices, AServersStopComesFirstAndIsToldAgainBeforeTheEnd)
{
    say("chat");
    // This stop ended ten seconds ago. It still takes the chat notice away, but leaves nothing in
    // its place.
    announce(FlyHintType::maintenance, -10);
    EXPECT_EQ(shown(), "");
    say("chat");
    announce(FlyHintType::maintenance, 100);
    say("later");
    ASSERT_TRUE(countdown());
    // After 30 seconds 70 are left, and the countdown exists but is folded to a height of zero.
    // After 43 seconds 57 are left and it is unfolded again; after 113 the end has passed and it
    // is gone.
    pass(30s);
    EXPECT_EQ(shown().find("chat"), std::string::npos);
    ASSERT_TRUE(countdown());
    EXPECT_EQ(countdown()->getScaleY(), 0);
    pass(13s);
    EXPECT_GT(countdown()->getScaleY(), 0);
    pass(70s);
    EXPECT_FALSE(countdown());
}

TEST_F(Notices, TheReminderOfAServersStopLiesOverOtherNews)
{
    announce(FlyHintType::maintenance, 100);
    // The news arrives with 64 seconds left to the stop, while its hint is folded. Six seconds
    // later 58 are left, so the reminder has unfolded over the news and both have their full
    // height.
    pass(36s);
    announce(FlyHintType::general, 60, "Wolves!");
    pass(6s);
    picture("StopOverNews");
    const auto hints = findAll<FlySystemUpdateHint>(scripts()->getChatNoticeContainer());
    ASSERT_THAT(hints, testing::SizeIs(2));
    for (const FlySystemUpdateHint* hint : hints)
        EXPECT_EQ(hint->getScaleY(), 1);
    EXPECT_THAT(shownTexts(hints.back()), testing::HasSubstr("Maintenance begins"));
}

TEST_F(Notices, AServersStopStaysBehindWithItsKingdom)
{
    announce(FlyHintType::maintenance, 100);
    ASSERT_TRUE(countdown());
    switchToServer(serverData(R"({"ip": "10.0.0.2", "zone": "COK2", "port": 9933})"), "2002");
    pass(1s);
    EXPECT_FALSE(countdown());
}

TEST_F(Notices, TheChatWindowsEndShowsOnlyAServersStopAndTheOthersFollowOneByOne)
{
    const auto closeWindow = [this]
    {
        Window::call("onResume", "[5]"); // no chat
        pass(100ms);
        EXPECT_FALSE(ChatServiceGlintbox::isChatShowing);
    };
    say("up");
    ChatServiceGlintbox::isChatShowing = true;
    say("one");
    say("two");
    closeWindow();
    EXPECT_EQ(shown(), "up");
    // Without a server version the next change takes "one" out of the line and draws nothing. That
    // is why the last line of the test finds "two" and not "one".
    scripts()->m_serverVersion = ""; // nobody draws the next
    scripts()->changeChatNotice(nullptr);
    EXPECT_EQ(shown(), "");
    scripts()->m_serverVersion = "1.0";

    ChatServiceGlintbox::isChatShowing = true;
    announce(FlyHintType::maintenance, 100);
    // While the chat window shows, the countdown is held back; it appears once the window has
    // closed.
    EXPECT_FALSE(countdown());
    closeWindow();
    EXPECT_TRUE(countdown());
    scripts()->changeChatNotice(nullptr);
    EXPECT_EQ(shown(), "two");
}

TEST_F(Notices, AGiftGoesToEachPlayerOnceOrAfterItsTime)
{
    GlobalData::shared()->goldExchangeItems["p"].type = "3";
    // The list gives its times in milliseconds. This one lies 30 seconds ahead, so the gift of "p"
    // from "me" to "u" still counts as recent.
    const long long soon = (serverTime() + 30) * 1000LL;
    scripts()->initExchangeGiftInfo(serverData(json(R"({"list": [
        {"exchangeId": "p", "receiverId": "u", "uid": "me", "sendTime": ?}]})",
                                                    soon))
                                        ->getArray("list"));
    GlobalData::shared()->playerInfo.uid = "me"; // a log-in tells it after the gifts
    const auto can = [](const char* uid, int type, const char* name = "Ann")
    { return scripts()->canSendExchange("p", uid, name, type, false); };
    EXPECT_FALSE(can("u", 0));
    EXPECT_FALSE(can("u", 2));
    EXPECT_TRUE(can("u", 1));
    EXPECT_TRUE(can("v", 3));
    EXPECT_FALSE(can("v", 3, ""));
    // The receiver comes before the pack here, the other way round than in canSendExchange, and
    // the time is in seconds. Once it is now instead of 30 seconds ahead, type 2 lets the gift
    // through.
    scripts()->updateExchangeGiftInfo("u", "p", serverTime());
    EXPECT_TRUE(can("u", 2));

    // Type 3 still refuses "u" after the change that satisfied type 2: one gift on record is
    // enough. The last argument makes the refusal visible to the player. The record belongs to
    // "me", so under another account the same gift is allowed.
    scripts()->canSendExchange("p", "u", "Ann", 3, true);
    EXPECT_THAT(shownTexts(top()), testing::HasSubstr("Ann can't have this gift now."));
    GlobalData::shared()->playerInfo.uid = "another account";
    EXPECT_TRUE(can("u", 3));
}
} // namespace
