/*
 * Checks what pushes, replies and the log-in data do to the player's alliance and to whatever
 * depends on it: chat, map, harbour, tools, research and the badge on the main screen. A test sets
 * up a state with join(), leave() or own(), hands in JSON under a command name and reads the
 * fields afterwards. A Listener gathers the manager messages posted meanwhile, since other parts
 * of the game learn of a change through these. Several tests loop over cases and call join() in
 * each round, because the case before has ended the membership.
 */
#include "Ally.h"
#include "Ext/CCCommonUtils.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/ActivityController.h"
#include "controller/ChatController.h"
#include "controller/FunBuildController.h"
#include "controller/PortActController.h"
#include "controller/SeaMonsterController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "kit/Told.h"
#include "model/AllianceDonateInfo.h"
#include "model/QueueInfo.h"

using AlliancePushes = Ally;

// The push has two parts: "alliance" fills the player's alliance, while "userforal" holds the
// sign-in days, which end up with the player himself.
TEST_F(AlliancePushes, ThePlayerIsTakenIn)
{
    leave();
    Listener marks({AllianceManager::markLineChange});
    server.pushes("push.al.join", R"({"alliance": {"uid": "a2", "abbr": "IRW", "rank": 1},
        "userforal": {"thismonthsigndays": "1,2", "currentday": 3, "alsignrewardlog": "5"}})");
    EXPECT_EQ(player().getAllianceId(), "a2");
    EXPECT_EQ(own().abbr, "IRW");
    EXPECT_EQ(player().monthSignDays, "1,2");
    EXPECT_EQ(player().currentDay, 3);
    EXPECT_THAT(marks.heard, SizeIs(1));
}

TEST_F(AlliancePushes, AnOpenAllianceTakesThePlayerInWithItsReply)
{
    leave();
    const Listener marks(
        {AllianceManager::markLineChange, SeaMonsterController::refreshList, AllianceManager::addShip});
    (new ApplyAllianceCommand("a2"))->sendAndRelease();
    server.replies("al.apply", R"({"join": 1, "alliance": {"uid": "a2"}})");
    EXPECT_EQ(player().getAllianceId(), "a2");
    // One listener for three messages: joining is told to the map's marks, the sea monsters' list
    // and the port.
    EXPECT_THAT(marks.heard, SizeIs(3));
}

TEST_F(AlliancePushes, ThePlayerLosesHisAllianceWithItsChat)
{
    // Being thrown out and the end of the alliance differ only in the text of the dialog; the loss
    // itself is the same.
    for (const auto& [push, text] : {std::pair{"push.al.dismiss", "115097"}, {"push.al.leave", "115098"}})
    {
        join();
        // Something has to be there beforehand, or the zeros below would prove nothing.
        own().helpcount = 2;
        own().allianceWageNum = 1;
        ChatController::getInstance()->m_allianceList.emplace_back();
        const Listener marks({AllianceManager::helpNumChange, AllianceManager::markLineChange,
                              AllianceManager::removeShip}); // on the display, the map and in the port
        server.pushes(push, "{}");
        EXPECT_THAT(marks.heard, SizeIs(3));
        EXPECT_FALSE(player().isInAlliance());
        EXPECT_EQ(own().name, "");
        EXPECT_EQ(own().helpcount + own().allianceWageNum + own().rank, 0);
        EXPECT_THAT(ChatController::getInstance()->m_allianceList, IsEmpty());
        EXPECT_EQ(readDialog(), localText(text));
    }
    EXPECT_THAT(manager()->eventMap, IsEmpty());
}

TEST_F(AlliancePushes, OnlyADissolvedAllianceGivesUpItsZones)
{
    for (const auto& [push, isHeld] : {std::pair{"push.al.leave", true}, {"push.al.dismiss", false}})
    {
        join();
        HoldZoneInfo& zone = WorldController::getInstance()->cityInfo[1].holdZoneInfo;
        // The zone knows its holder by the abbreviation, so this must come after join(), which
        // fills it in.
        zone.holdAllianceName = own().abbr;
        server.pushes(push, "{}");
        // An alliance goes on without the player who leaves, and keeps its zone; a dissolved one
        // cannot hold any.
        EXPECT_EQ(zone.isHolded(), isHeld) << push;
    }
}

// Separates what belongs to the alliance from what belongs to the player. Points and the state of
// his donations go with him; military count, rally points, siege round, today's donations and the
// alliance's stock of tools do not.
TEST_F(AlliancePushes, TheNextAllianceInheritsOnlyWhatIsThePlayersOwn)
{
    const Listener changes({AllianceManager::membershipChange});
    server.pushes("push.al.update", R"({"alliance": {"militaryNum": 2, "rallyPoint": 7, "leaderPoint": 8,
        "accPoint": 90, "donateAvailable": 0, "donateCDTime": 9000000000000, "greenState": 1}})");
    ActivityController::getInstance()->m_monsterSiege.round = 3;
    // The list holds its own reference, so the one from new is given back at once.
    data().allianceDonateToday.emplace_back(new AllianceDonateInfo)->release();
    ToolController::getInstance()->m_toolInfos[200201].allianceStock = 5;
    server.pushes("push.al.leave", "{}");
    EXPECT_THAT(changes.heard, SizeIs(1));
    // This push names none of the values checked below, so whatever is found there was kept or
    // cleared by the client.
    server.pushes("push.al.join", R"({"alliance": {"uid": "a2", "abbr": "IRW", "rank": 1}})");
    EXPECT_THAT(changes.heard, SizeIs(2));
    EXPECT_EQ(own().militaryNum + own().rallyPoint + own().leaderPoint + own().greenState, 0);
    EXPECT_EQ(own().accPoint, 90);
    EXPECT_GT(own().donateCDTime, 0);
    // The donation stays barred with its waiting time, so changing the alliance is no way round
    // it.
    EXPECT_EQ(own().donateAvailable, 0);
    EXPECT_EQ(ActivityController::getInstance()->m_monsterSiege.round, 0);
    EXPECT_THAT(data().allianceDonateToday, IsEmpty());
    EXPECT_EQ(ToolController::getInstance()->m_toolInfos[200201].allianceStock, 0);
}

// The log-in data is compared with the alliance the client remembers. With the same uid everything
// stays; another uid, or no alliance at all, clears the old one's values just as a push would have
// done.
TEST_F(AlliancePushes, ALossThatWasNotHeardIsMadeUpAtTheNextLogIn)
{
    const std::string same = json(R"({"alliance": {"uid": ?}})", own().uid);
    for (const std::string& data : std::vector<std::string>{same, R"({"alliance": {"uid": "other"}})", "{}"})
    {
        join();
        own().militaryNum = 2;
        own().territoryNames[1] = {"t1", "Keep"};
        CCCommonUtils::resetData(serverData(data));
        EXPECT_EQ(own().militaryNum, data == same ? 2 : 0) << data;
        EXPECT_EQ(own().territoryNames.empty(), data != same) << data;
    }
}

TEST_F(AlliancePushes, CountersFollowTheServer)
{
    using Manager = AllianceManager;
    // Differs from each value expected after a change, so an untouched counter can be told from
    // one that was set.
    constexpr int before = 4;
    // Each case names the push, the counter it concerns and its value afterwards. A request for
    // help from u1 adds one (4 to 5), the player's own does not. An answer at 4 of 5 leaves the
    // count, while at 5 of 5 the request is done and the count falls to 3. Text that is no number,
    // like "abc", reads as 0. In push.alliance.num a missing t is not taken for 0, so the count
    // stays.
    const struct
    {
        const char* push;
        const char* params;
        // A pointer to a member lets one loop read and write a different counter for each case.
        int AllianceInfo::*counter;
        int after;
        // Null means that no message is expected.
        const char* notice = nullptr;
    } cases[] = {
        {"player.rank", R"({"rank": 2})", &AllianceInfo::rank, 2},
        {"player.rank", "{}", &AllianceInfo::rank, before},
        {"push.al.leader.trans", R"({"alliance": {"learderUid": "me"}})", &AllianceInfo::rank, 5},
        {"push.al.leader.trans", R"({"alliance": {"curMember": 9}})", &AllianceInfo::rank, before},
        {"push.al.leader.trans", R"({"alliance": {"learderUid": "u1"}})", &AllianceInfo::rank, before},
        {"push.alliance.apply", R"({"num": 2})", &AllianceInfo::applyCount, 2, Manager::applyNumChange},
        {"push.alliance.apply.handle", R"({"num": 0})", &AllianceInfo::applyCount, 0,
         Manager::applyNumChange},
        {"push.alliance.num", R"({"t": 0, "n": 2})", &AllianceInfo::militaryNum, 2,
         Manager::militaryNumChange},
        {"push.alliance.num", R"({"t": 1, "n": 2})", &AllianceInfo::militaryNum, before},
        {"push.alliance.num", R"({"n": 2})", &AllianceInfo::militaryNum, before},
        {"al.point.push", R"({"alliancePoint": 70})", &AllianceInfo::alliancepoint, 70},
        {"push.rally.point", R"({"rallyPoint": 77})", &AllianceInfo::leaderPoint, 0, Manager::markLineChange},
        {"push.al.sign", R"({"allianceWageNum": "abc"})", &AllianceInfo::allianceWageNum, 0,
         Manager::dailyProgress},
        {"push.al.active", R"({"allianceActiveRewardNum": 1})", &AllianceInfo::allianceActiveRewardNum, 1,
         Manager::helpNumChange},
        {"push.al.contribution.cur", R"({"allianceContributionRewardNum": 1})",
         &AllianceInfo::allianceContributionRewardNum, 1, Manager::helpNumChange},
        {"push.al.help.new", R"({"senderId": "u1", "mainLv": 4})", &AllianceInfo::helpcount, 5,
         Manager::helpNumChange},
        {"push.al.help.new", R"({"senderId": "me", "mainLv": 4})", &AllianceInfo::helpcount, before,
         Manager::newHelp},
        {"push.al.help.update", R"({"senderId": "u1", "nowCount": 4, "maxCount": 5})",
         &AllianceInfo::helpcount, before, Manager::helpAnswered},
        {"push.al.help.update", R"({"senderId": "u1", "nowCount": 5, "maxCount": 5})",
         &AllianceInfo::helpcount, 3, Manager::helpNumChange},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(std::string(each.push) + each.params);
        own().*each.counter = before;
        // Where no message is due, it listens for militaryNumChange, so that one posted without
        // cause would be noticed.
        Listener told({each.notice ? each.notice : Manager::militaryNumChange});
        server.pushes(each.push, each.params);
        EXPECT_EQ(own().*each.counter, each.after);
        EXPECT_THAT(told.heard, SizeIs(each.notice ? 1 : 0));
    }
}

TEST_F(AlliancePushes, TheAlliancesButtonCountsWhatWaitsForThePlayer)
{
    // An empty string stands for a hidden badge. The frame comes first because the display catches
    // up with the counters in it.
    const auto badge = [this]
    {
        frame();
        return node(hud, "m_helpNumNode")->isVisible() ? text(hud, "m_helpNum") : std::string();
    };
    PortActController::getInstance()->m_isValid = 1; // he has signed in, like these:
    server.pushes("push.al.update", R"({"alliance": {"signcount": 14}})");
    server.pushes("push.al.sign", R"({"allianceWageNum": 2})");
    // The sign push posts another message than the one the badge waits for, so the 2 appears only
    // with the next push.
    EXPECT_EQ(badge(), "") << "it counts at the next notice of its own";
    server.pushes("push.al.active", "{}");
    EXPECT_EQ(badge(), "2");
    server.pushes("push.al.help.new", R"({"senderId": "u1", "mainLv": 9})");
    server.pushes("push.al.stamina.help", R"({"helps": [{"senderId": "u2"}, {"senderId": "me"}]})");
    // The 2 from before, one request for help and one for stamina make 4; the player's own stamina
    // request does not count.
    EXPECT_EQ(badge(), "4");
    server.pushes("push.al.sign", R"({"allianceWageNum": 0})");
    server.pushes("push.al.stamina.help", R"({"helps": []})");
    // Each stamina push replaces the earlier list. With that and the wages at zero, only the
    // request of u1 is left.
    EXPECT_EQ(badge(), "1");
    server.pushes("push.al.stamina.help", R"({"helps": [{"senderId": "u2"}]})");
    // Leaving has to drop the stamina requests too, or u2 would still count in the next alliance.
    leave();
    join();
    post(AllianceManager::helpNumChange);
    EXPECT_EQ(badge(), "");
}

TEST_F(AlliancePushes, ABeginnerIsHelpedWithoutAsking)
{
    // At castle level 3 the help is sent at once and the request is not counted; at level 4, in
    // the table of counters above, it is.
    push("push.al.help.new", R"({"senderId": "u1", "mainLv": 3, "helpId": "h1"})");
    EXPECT_EQ(server.sent("al.renderhelp").at(0)["helpId"], "h1");
    EXPECT_EQ(own().helpcount, 0);
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
    // The answer stays out for more than a minute. As the player did not start this request
    // himself, no hint may trouble him about it.
    wait(70s); // nobody answers
    EXPECT_EQ(takeHintsMeanwhile([this] { pass(1s); }), "") << "he has ordered nothing that could be lost";
}

// The count from the log-in comes without ids, so the client cannot tell which requests are in it.
// The test runs through requests that were counted, never counted or already answered, and sees
// whether their end lowers the count.
TEST_F(AlliancePushes, ARequestThatThePlayerHasAnsweredIsNotCountedDownAgain)
{
    const auto ask = [this](const std::string& id, int castle)
    { push("push.al.help.new", json(R"({"senderId": "u1", "mainLv": ?, "helpId": ?})", castle, id)); };
    const auto countAfterEndOf = [this](const std::string& id)
    {
        push("push.al.help.update",
             json(R"({"senderId": "u1", "nowCount": 4, "maxCount": 4, "helpId": ?})", id));
        return own().helpcount;
    };
    own().helpcount = 2; // from the log-in
    ask("beginner", 3);
    // Helped at once and never counted, so its end leaves the 2.
    EXPECT_EQ(countAfterEndOf("beginner"), 2);
    // An unknown id is taken for one of the two from the log-in, hence 1.
    EXPECT_EQ(countAfterEndOf("old1"), 1);
    ask("answered", 9);
    // Answers all that are open, which empties the count; "new" then brings it to 1.
    manager()->sendHelpAllToServer();
    ask("new", 9);
    // Both were settled by that answer, the one with a known id and the one from the log-in, so
    // neither may take away from "new".
    for (const char* answered : {"answered", "old2"})
        EXPECT_EQ(countAfterEndOf(answered), 1) << answered;
    EXPECT_EQ(countAfterEndOf("new"), 0);
}

TEST_F(AlliancePushes, AHelpBringsTheEndOfAResearchNearer)
{
    madeUp({"700100"});
    // The end time checked below lies 3600 s beyond the pushed one, one hour, in line with the 1
    // given here.
    data().setWorldTime(1700000000, 1);
    QueueInfo& queue = data().queueMap[6001];
    queue.type = QueueInfo::research;
    queue.uuid = "q6";
    queue.key = "70010006";
    const ScienceItemInfo& research = data().scienceInfo.itemMap[700100];
    Listener checked({FunBuildController::checkTime});

    // No queue has this uuid, so there must be neither a hint nor a checkTime message.
    server.pushes("push.al.help.update",
                  R"({"senderId": "me", "queueId": "gone", "updateTime": 1700000100000})");
    EXPECT_EQ(readHint(), "");
    server.pushes("push.al.help.update", R"({"senderId": "me", "queueId": "q6", "type": 6, "itemId": 700100,
        "helpName": "Ann", "updateTime": 1700000500900})");
    // The push gives milliseconds: 1700000500900 becomes 1700000500 s, and with the hour
    // 1700004100. The queue and the research must agree on it.
    EXPECT_EQ(queue.updateTime, 1700004100);
    EXPECT_EQ(research.finishTime, 1700004100);
    // A single entry, the key of the queue, also shows that the push about the unknown queue
    // posted nothing.
    EXPECT_THAT(checked.heard, ElementsAre("70010006"));
    EXPECT_THAT(readHint(), testing::StartsWith("Ann has helped you with"));
}

// Three pushes leave one newcomer: the player himself is passed over, and an entry with an error
// code ends in a dialog instead of the list.
TEST_F(AlliancePushes, OnlyOthersWaitForAGreeting)
{
    server.pushes("push.newplayer.addal", R"({"uid": "me"})");
    server.pushes("push.newplayer.addal", R"({"uid": "u2", "errorCode": "E1"})");
    server.pushes("push.newplayer.addal", R"({"uid": "u1", "name": "Ann"})");
    ASSERT_EQ(data().allianceNewPlayers.size(), 1u);
    EXPECT_EQ(data().allianceNewPlayers.front().name, "Ann");
    EXPECT_EQ(readDialog(), "E1");
}
