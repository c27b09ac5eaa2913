/*
 * Feeds pushes into the game and checks what they change in GlobalData, which notifications follow
 * and what is logged when a push can't be used. Messages go through server.pushes or, by way of
 * deliver, as raw text straight into PushBase::handleResponse, which also allows missing data and
 * odd keys. GlobalData is shared, so the tests set the fields they depend on beforehand. Where a
 * push might count twice, it is sent twice.
 */
#include "Net/push/PushBase.h"
#include "controller/QuestController.h"
#include "engine/base/Clock.h"
#include "engine/director/Director.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/LoginData.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

#include <set>

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class PushTest : public Game
{
protected:
    static GlobalData* global() { return GlobalData::shared(); }
    static PlayerInfo& player() { return global()->playerInfo; }
    /** A message as no sound server sends it. */
    static void deliver(std::string_view message) { PushBase::handleResponse(serverData(message)); }
};

// The form of most pushes' tests: what the server tells is there; a push without data changes nothing.
TEST_F(PushTest, ThePlayersRecordFollowsTheServer)
{
    server.pushes("player.info", R"({"name": "Anna", "battleWin": 12})");
    EXPECT_EQ(player().name, "Anna");
    EXPECT_EQ(player().battleWin, 12);

    expectLog("push player.info has no data");
    deliver(R"({"cmd": "player.info"})");
    EXPECT_EQ(player().name, "Anna");
}

TEST_F(PushTest, APushCountsOnlyWhileTheGameCanTakeIt)
{
    // The third key differs from a known one by a capital letter alone, so case matters. The empty
    // key leaves two spaces in its log. The last two are told apart from unknown ones: they are
    // switched off.
    const struct
    {
        bool inBackground;
        bool afterLogin;
        const char* key;
        const char* log;
    } cases[] = {
        {true, true, "player.info", "push player.info came in the background"},
        {false, false, "player.info", "push player.info came before the log-in data"},
        {false, true, "player.Info", "push player.Info is unknown"},
        {false, true, "", "push  is unknown"},
        {false, true, "push.territory.turret.update", "push push.territory.turret.update is switched off"},
        {false, true, "push.territory.flag.crash", "push push.territory.flag.crash is switched off"},
    };
    for (const auto& each : cases)
    {
        global()->inBackground = each.inBackground;
        global()->pushesEnabled = each.afterLogin;
        deliver(json(R"({"params": {"name": "Anna"}, "cmd": ?})", each.key));
        EXPECT_THAT(logged(), Contains(HasSubstr(each.log)));
    }
    global()->inBackground = false;
    // Every row carried a name, so a single one let through would show here.
    EXPECT_EQ(player().name, "");
}

TEST_F(PushTest, TheLastPurchaseWaitsForTheReturnToTheForeground)
{
    constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
    JavaBridge::run({renderer, "nativeOnPause", "()V"});
    // Two purchases arrive during the pause. Only the later is kept, and its gold is a total: the
    // result is 70, neither 50 nor 120.
    deliver(R"({"cmd": "push.pay", "params": {"gold": 50}})");
    deliver(R"({"cmd": "push.pay", "params": {"gold": 70}})");
    JavaBridge::run({renderer, "nativeOnResume", "()V"});
    // The kept push takes effect with a frame, not within the call that resumes the game.
    frame();
    EXPECT_EQ(player().gold, 70);
    player().gold = 60;
    pass(11s);
    // The push must be dropped once it has been applied; applied again, it would put the gold back
    // to 70.
    EXPECT_EQ(player().gold, 60) << "what was spent meanwhile does not come back";
}

TEST_F(PushTest, NoPushWithoutDataBreaksTheGame)
{
    // With an empty table the loop below would pass without testing anything.
    ASSERT_GT(PushBase::routes().size(), 150u);
    // Nothing is expected of the values; getting through is the test. Each key comes once without
    // params and once with a text where a dictionary belongs.
    for (const PushRoute& route : PushBase::routes())
        for (const char* params : {"", R"("params": "text")"})
            deliver(json(R"({"cmd": ?, ...})", route.key, params));
}

TEST_F(PushTest, NoTwoFeaturesClaimOnePush)
{
    std::set<std::string_view> keys;
    // The insertion reports false for a key that is already in the set, and the message then names
    // it.
    for (const PushRoute& route : PushBase::routes())
        EXPECT_TRUE(keys.insert(route.key).second) << route.key;
}

TEST_F(PushTest, ANewLevelBringsItsGiftsOnce)
{
    const Listener listener({QuestController::playerLevelup});
    player().level = 4;
    global()->lordInfo.energy = 90;
    global()->lordInfo.energyMax = 100;
    const std::string fifth =
        R"({"level": 5, "exp": 10, "maxExp": 300, "gift_AP": 20, "cityResource": {"wood": 700}})";
    // The first round raises the level from 4 to 5. Energy of 90 with a gift of 20 would make 110,
    // but ends at the maximum of 100. The second finds level 5 reached and notifies nobody; wood
    // is a total and stays 700 instead of growing to 1400.
    for (int time = 0; time < 2; ++time)
    {
        server.pushes("push.user.update", fifth);
        EXPECT_EQ(player().level, 5);
        EXPECT_EQ(player().exp, 10);
        EXPECT_EQ(global()->lordInfo.energy, 100);
        EXPECT_EQ(global()->resourceInfo.wood, 700);
        EXPECT_THAT(listener.heard, SizeIs(1));
        global()->lordInfo.energy = 100;
    }
    // With a maxExp of 0 the experience is not taken over, so exp stays 10.
    server.pushes("push.user.update", R"({"exp": 0, "maxExp": 0})");
    EXPECT_EQ(player().level, 5);
    EXPECT_EQ(player().exp, 10);

    // The sixth has no gifts to fetch. It is passed only when those of the fifth are.
    for (const auto& [before, after] : {std::pair{4, 4}, {5, 6}})
    {
        // Set back so that the sixth level is reached anew in both rounds. With 4 noted, the
        // fifth's gifts are still to be fetched and the mark stays; with 5 it moves on to 6.
        player().level = 5;
        global()->levelUpRewardLevel = before;
        server.pushes("push.user.update", R"({"level": 6, "exp": 0, "maxExp": 400})");
        EXPECT_EQ(global()->levelUpRewardLevel, after);
    }
    // Reaching the sixth level twice has added nothing: a level without gifts is not announced.
    EXPECT_THAT(listener.heard, SizeIs(1));
}

TEST_F(PushTest, AnOpenedFunctionAndWonPointsAreKept)
{
    const Listener listener({"msg_function_open"});
    server.pushes("push.open.function", R"({"open_function": "forge"})");
    // An empty name neither replaces the key nor notifies anyone.
    server.pushes("push.open.function", R"({"open_function": ""})");
    server.pushes("push.assets.update", R"({"winPoint": "12.9"})");
    server.pushes("push.assets.update", R"({"other": 1})");
    EXPECT_EQ(global()->openedFunctionKey, "forge");
    EXPECT_THAT(listener.heard, SizeIs(1));
    // The points come as text and lose their fraction; the push without them leaves the 12 alone.
    EXPECT_EQ(player().winPoint, 12);
}

TEST_F(PushTest, TheLoginDataCountOnce)
{
    const Listener listener({"LoginInit", "LoginInitError"});
    global()->initFinished = global()->pushesEnabled = false;
    expectLog("push init has no data");
    deliver(R"({"cmd": "init"})");
    EXPECT_THAT(listener.heard, IsEmpty());

    ValueDict* message = ValueDict::create();
    message->set("cmd", "init");
    message->set("params", loginData(readLoginFiles(Clock::milliseconds())));
    for (const char* name : {"Aldric", "Anna"})
    {
        PushBase::handleResponse(message);
        EXPECT_TRUE(global()->initFinished && global()->pushesEnabled);
        EXPECT_EQ(player().name, name);
        // The data say Aldric. If the second delivery were taken over too, it would undo this
        // name.
        player().name = "Anna";
    }
    // Both deliveries notify, though only the first changes the player; the two names are counted
    // together.
    EXPECT_THAT(listener.heard, SizeIs(2));
}

TEST_F(PushTest, AnEndedSessionLeavesOnlyTheWayOut)
{
    const std::pair<const char*, bool> pushes[] = {{"user.same", true},
                                                   {"push.user.off", true},
                                                   {"push.user.gm.off", true},
                                                   {"push.server.stop", false}};
    for (const auto& [key, pauses] : pushes)
    {
        closeAll();
        // The row before may have left the game paused, which would falsify the check for one that
        // doesn't pause.
        Director::shared()->resume();
        for (int time = 0; time < 2; ++time)
            server.pushes(key, R"({"t": 1})");
        EXPECT_EQ(popups(), 1) << key;
        EXPECT_EQ(Director::shared()->isPaused(), pauses) << key;
    }
    server.pushes("push.server.stop", R"({"t": 0})");
    // The count is still that of the last row: a push with t at 0 opens nothing further.
    EXPECT_EQ(popups(), 1);
    picture("AnEndedSession");
    press(top(), "keyPressedBtnOk");
    EXPECT_EQ(asked("finishGame").size(), 1u);
}
