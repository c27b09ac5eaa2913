/*
 * Plays the server's part for commands and pushes about cross-server wars, winning streaks,
 * monster sieges and dragon battles, and checks what the client makes of them. A command goes out
 * through ask, which then feeds it a canned reply, while news that nobody asked for comes in as a
 * push. Results are read back from the controllers, the stored settings, the notices and the
 * dialogs. Many of these are shared objects, so a value set in one step is still there in the
 * next, and the order of steps within a test matters.
 */
#include "kit/Notices.h"
#include "kit/Player.h"
#include "kit/Told.h"
#include "kit/World.h"

#include "Ext/CCCommonUtils.h"
#include "Net/NetController.h"
#include "Net/command/CrossServerCommands.h"
#include "Net/command/DragonBattleCommands.h"
#include "Net/command/MonsterSiegeCommands.h"
#include "controller/ActivityController.h"
#include "controller/DragonTurntableController.h"
#include "controller/GCMRewardController.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/RepayController.h"
#include "engine/files/UserDefaults.h"
#include "view/shapes/Request.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
class Wars : public World
{
protected:
    // The picture is held by a shared controller, so a test that ends while one is up would hand
    // it on to the next test. It is dropped before the world is taken down.
    void TearDown() override
    {
        SceneController::getInstance()->switchSnapshot = nullptr;
        World::TearDown();
    }

    // Adds the outer braces itself, so callers pass bare members and can lengthen a list by
    // appending text that starts with a comma.
    void pushed(const std::string& key, const std::string& members) { push(key, "{" + members + "}"); }
    void ask(CommandBase* command, const std::string& params)
    {
        // Copied before the command is handed to the request, so the command need not be touched
        // after sending. The reply is addressed by this key.
        const std::string key = command->getCommand();
        request(Node::create(), command).waitOnScreen().send();
        reply(key, params);
    }
    // Joins the four settings into one string, so a single comparison shows whether one of them
    // has moved.
    static std::string savedServer()
    {
        const UserDefaults* saved = UserDefaults::shared();
        return saved->getText("account_ip") + " " + saved->getText("account_zone") + " " +
               saved->getText("account_port") + " " + saved->getText("game_uid");
    }
};

using WarsOfAPlayer = Player;
} // namespace

TEST_F(Wars, TheEntryLogsOutForTheBattleServerUnderAPictureOfTheScreen)
{
    ask(new CrossServiceActivityCommand("ticket"),
        R"({"serverInfo": {"ip": "war.test", "zone": "WAR", "port": 99, "id": 9001}, "uid": "ada9"})");
    EXPECT_EQ(server.sent("ckf.access").at(0)["itemUUid"], "ticket");
    EXPECT_EQ(savedServer(), "war.test WAR 99 ada9");
    EXPECT_EQ(NetController::shared()->getZone(), "WAR");
    // The empty name shows that the old player's data is gone, and the next check that no logout
    // command was sent for it.
    EXPECT_EQ(GlobalData::shared()->playerInfo.name, "");
    EXPECT_THAT(server.sent("logout"), IsEmpty());
    ASSERT_TRUE(SceneController::getInstance()->switchSnapshot);
    EXPECT_TRUE(SceneController::getInstance()->switchSnapshot->getParent()) << "the loading scene shows it";
}

TEST_F(Wars, WithoutAServerToGoToThePlayerStays)
{
    const std::string before = savedServer();
    ActivityController* events = ActivityController::getInstance();
    // Set by hand to see which answers clear it: it is still 1 after the refusals and 0 after the
    // replies without an error, although these lead to no other server.
    events->m_ckfNeedLeave = 1;
    const char* refusal = R"({"errorCode": "102197", "serverInfo": {"ip": "war.test"}})";
    ask(new CrossServiceActivityCommand(""), refusal);
    EXPECT_THAT(takeDialog(), Contains(localText("102197")));
    ask(new CSALeaveCommand(), refusal);
    EXPECT_EQ(events->m_ckfNeedLeave, 1);
    // The first reply has no serverInfo, the second has one with an ip but neither zone nor port.
    // Both must end the waiting and leave the saved server and the player as they were.
    for (const char* reply : {R"({"uid": "ada9"})", R"({"uid": "ada9", "serverInfo": {"ip": "war.test"}})"})
    {
        ask(new CrossServiceActivityCommand(""), reply);
        EXPECT_FALSE(isWaiting());
        ask(new CSALeaveCommand(), reply);
        EXPECT_FALSE(isWaiting());
    }
    EXPECT_EQ(events->m_ckfNeedLeave, 0);
    EXPECT_EQ(savedServer(), before);
    EXPECT_EQ(GlobalData::shared()->playerInfo.name, "Ada");
}

TEST_F(WarsOfAPlayer, TheOrderToLeaveEndsInANewLogInWithNothingOfTheOldOne)
{
    ActivityController* events = ActivityController::getInstance();
    // The state after the first log in. The trial flag must be 1 again at the end, unlike the four
    // values set below, which must be gone.
    EXPECT_EQ(events->m_freeTrial, 1);
    EXPECT_EQ(LotteryController::shared()->getLotteryReward()->count(), 12);
    EXPECT_EQ(RepayController::getInstance()->m_repayLevels.size(), 3u);
    events->m_rewardMonster = "137601";
    LotteryController::shared()->setSendCMD(true);
    DragonTurntableController::getInstance()->m_hasLastAward = true;
    GCMRewardController::getInstance()->m_pushRewards.emplace_back();

    NetController* net = NetController::shared();
    // The question marks are filled in order, first with the port in use and then with the
    // player's own uid, so the push leads back to the same port and player.
    server.pushes("push.leave.ckf",
                  json(R"({"serverInfo": {"ip": "game.test", "zone": "VRH1", "port": ?}, "uid": ?})",
                       net->getPort(), GlobalData::shared()->playerInfo.uid));
    pass(1s);
    sayYes();
    // The picture goes away when the change is over. Counting the log ins any earlier could miss
    // the second one.
    await([] { return SceneController::getInstance()->switchSnapshot == nullptr; });
    EXPECT_EQ(server.sent("login").size(), 2u);
    EXPECT_EQ(events->m_freeTrial, 1);
    EXPECT_EQ(events->m_rewardMonster, "");
    EXPECT_FALSE(LotteryController::shared()->getSendCMD());
    EXPECT_FALSE(DragonTurntableController::getInstance()->m_hasLastAward);
    EXPECT_THAT(GCMRewardController::getInstance()->m_pushRewards, IsEmpty());
}

TEST_F(Wars, StreaksMarkTheirCitiesAndAreAnnounced)
{
    // A reference, so the check after the push reads what the push wrote.
    const WorldCityInfo& city = world->cityInfo[at(3, 4)];
    // The push names two points. The city at (3,4) takes its number, 6, while point 7 has no tile
    // and must not get one.
    pushed("push.win.streak",
           json(R"("srcPoint": 7, "srcStreakNum": 1, "dstStreakNum": 6, "dstPoint": ?)", at(3, 4)));
    EXPECT_EQ(city.winNum, 6);
    EXPECT_FALSE(world->findTile(7));

    const std::string streak = json(R"("name": "Bo", "serverId": 2, "streakNum": 5, "pointId": ?)", at(3, 4));
    pushed("push.streak.all", streak);
    // The same streak with an alliance and a position added, which turn "Bo#2" into "(ELM)Bo,
    // Marshal of kingdom #2".
    pushed("push.streak.all", streak + R"(, "abbr": "ELM", "positionId": 216002)");
    const std::string sides =
        R"("srcName": "Ada", "srcAbbr": "OAK", "srcServerId": 1, "dstName": "Bo", "dstServerId": 2)";
    // These two pushes differ in streakId alone and only one of them is announced, so four
    // announcements from the server make three notices.
    pushed("shut.down.streak", sides + R"(, "streakId": 138201)");
    pushed("shut.down.streak", sides + R"(, "streakId": 216002)");
    EXPECT_THAT(rollingNotices(logged()),
                ElementsAre("Bo#2 has won 5 battles in a row at (3,4)!",
                            "(ELM)Bo, Marshal of kingdom #2, has won 5 battles in a row at (3,4)!",
                            "(OAK)Ada#1 has ended the winning streak of Bo#2!"));
}

TEST_F(Wars, OnlyTheAnnouncementOfASiegeMovesItsTimes)
{
    GlobalData::shared()->setWorldTime(0, 1);
    GlobalData::shared()->playerInfo.allianceInfo.name = "Oaks";
    AllianceActivityInfo& siege = ActivityController::getInstance()->m_monsterSiege;
    // A start time that must survive all the pushes: the one of type 4 brings 1000 and the value
    // stays 5.
    siege.siegeST = 5;
    pushed("push.monster.attack", R"("type": 1, "siegeET": 9999)");
    pushed("push.monster.attack", R"("type": 2, "id": 137601, "siegeET": 1000)");
    pushed("push.monster.attack", R"("type": 4, "siegeST": 1000)");
    // Without an alliance there is no name to show, hence the empty argument in the last notice.
    GlobalData::shared()->playerInfo.setAllianceId("");
    pushed("push.monster.attack", R"("type": 3)");
    EXPECT_EQ(siege.siegeST, 5);
    EXPECT_EQ(siege.siegeET, 3609);
    EXPECT_THAT(rollingNotices(logged()),
                ElementsAre(localText("133044", {"Oaks"}), localText("133047", {"Grey Wolf"}),
                            localText("133048", {""})));
}

TEST_F(Wars, AQuestionsCallbackHearsItsOwnAnswerAndNoRefusal)
{
    // Both questions are open at the same time, so an answer given to the wrong callback would
    // show up in the other one's codes.
    const auto siege = CommandOutcome::of(new MonsterSiegeActivityInfoCommand());
    const auto room = CommandOutcome::of(new DragonBattleApplyCommand(3));
    EXPECT_EQ(server.sent("dragon.battle.apply").at(0)["index"], "3");
    // An errorCode that is present but empty counts as success.
    server.replies("dragon.battle.apply", R"({"errorCode": "", "state": 2})");
    reply("monster.siege.activity.info", R"({"errorCode": "102197"})");
    ASSERT_THAT(room->codes, ElementsAre(NetResult::success));
    EXPECT_EQ(CCCommonUtils::castDict(room->data)->getInt("state"), 2);
    // A refusal ends in a dialog, and the callback is not called at all, not even with a failure
    // code.
    EXPECT_THAT(siege->codes, IsEmpty());
    EXPECT_THAT(takeDialog(), Contains(localText("102197")));
}
