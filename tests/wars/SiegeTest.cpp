/*
 * Tests the siege of monsters that an alliance leader can call, and the alliance's boss, on the
 * map and in single windows. The SiegeOnMap tests start a siege or a rally and follow its waves,
 * reports and rewards through the test server. The Siege tests hand the windows chosen times and
 * answers, and check which group of buttons they show and when they ask the server again. What
 * links them is m_monsterSiege in the ActivityController: answers and pushes fill it, and the
 * windows read it. Since it outlives a window, a test that loops resets it or fills it anew.
 */
#include "Ext/Everyday.h"
#include "kit/Ask.h"
#include "kit/OnMap.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "tests/events/WithEvents.h"

#include "Ext/CCCommonUtils.h"
#include "Net/NetController.h"
#include "Net/command/MonsterSiegeCommands.h"
#include "controller/ArmyController.h"
#include "controller/EnemyInfoController.h"
#include "controller/SceneController.h"
#include "engine/control/Button.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "scene/world/ActBossPopUp.h"
#include "scene/world/MonsterTile.h"
#include "scene/world/TroopInformationView.h"
#include "view/popup/alliance/AllianceActBossView.h"
#include "view/popup/alliance/AllianceActivityRewardView.h"
#include "view/popup/alliance/AllianceWarCell.h"
#include "view/popup/alliance/AllianceWarDetailView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/alliance/YuanJunTipView.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/NewEnemyInfoMoreView.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/events/ActivityRewardView.h"
#include "view/popup/events/AllianceActivityView.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace
{
class Siege : public WithEvents
{
protected:
    void SetUp() override
    {
        WithEvents::SetUp();
        // The start needs both an alliance and rank 4: with rank 3 a leader's hint appears
        // instead, and without an alliance the window for joining one. Tests change these two
        // values to reach those cases.
        global()->playerInfo.setAllianceId("a1");
        AllianceInfo::own().rank = 4;
    }

    // A reference to the controller's own object, so assigning a new AllianceActivityInfo to it
    // clears what earlier rounds of a loop have left.
    static AllianceActivityInfo& siege() { return events()->m_monsterSiege; }
    // Both arguments are seconds from the present world time. Callers pass getObject() of the
    // returned holder, which as a temporary lives until the end of that statement and so
    // throughout the opening of the window.
    static CCSafeObject<ActivityEventObj> eventFrom(int start, int end)
    {
        const CCSafeObject<ActivityEventObj> event = ActivityEventObj::create();
        event->startTime = worldTime() + start;
        event->endTime = worldTime() + end;
        return event;
    }
    // Turns "activityST=-60 activityET=900" into two JSON members whose values are the times a
    // minute ago and in fifteen minutes. Each entry needs a name, an equals sign and a whole
    // number. What is given as more follows as raw JSON, so it can also hold values that are not
    // times. The round is 2 in each answer.
    static std::string info(const std::string& times, const std::string& more = "")
    {
        std::string members;
        for (const std::string& time : CCCommonUtils::splitString(times, " "))
        {
            const auto parts = CCCommonUtils::splitString(time, "=");
            members += (members.empty() ? "" : ", ") + json("?: ?", parts[0], in(std::stoi(parts[1])));
        }
        return json(R"({..., ..., "round": 2, "x": 7, "y": 9})", members, more);
    }
};
using SiegeOnMap = OnMap;
} // namespace

TEST_F(SiegeOnMap, ALeaderCallsTheMonstersFromTheirCampAndSeesWhatTheyEarn)
{
    tapTile(monsterCamp);
    touch(findIn<MonsterTile>(map())->getButton(1));
    pass(1s);
    auto* window = top<AllianceActivityView>();
    picture("Siege-start");
    tap(window, "m_btnBattle");
    // After the yes the window must close by itself and the camp's ring open again. The next touch
    // on the same button then shows the siege as running.
    sayYes();
    EXPECT_EQ(popups(), 0);
    EXPECT_TRUE(findIn<MonsterTile>(map())) << "the camp's ring opens";

    touch(findIn<MonsterTile>(map())->getButton(1));
    pass(1s);
    window = top<AllianceActivityView>();
    EXPECT_THAT(::shownTexts(window),
                AllOf(HasSubstr(localText("133035", {"1"})), HasSubstr("X 60"), HasSubstr("X: 426,y: 508")));
    picture("Siege-running");
    tap(window, "m_bCheckReward");
    auto* rewards = top<AllianceActivityRewardView>();
    EXPECT_THAT(::shownTexts(rewards), AllOf(HasSubstr(localText("133019", {"III"})), HasSubstr("X5,000")));
    picture("SiegeRewards-goals");
    tap(rewards, "m_tab2");
    picture("SiegeRewards-alliances");
    // Draws the list upwards, so that the rows further down come into view before the button is
    // tapped.
    drag(middleOf(node(rewards, "m_scNode")), middleOf(node(rewards, "m_scNode")) + Point(0, 300));
    pass(1s);
    tap(rewards, "m_rewardBtn");
    EXPECT_TRUE(top<ActivityRewardView>());
    picture("SiegeRewards-all");
    PopupViewController::getInstance()->removeLastPopupView();
    // Two windows lay above the activity's: the full reward list was removed, and this touch
    // beside the goals closes them too. The activity window is needed on top for the tap on the
    // coordinates, which closes it in turn and leaves the map free.
    touch({320, 20});
    pass(1s);
    tap(top<AllianceActivityView>(), "m_coordinateNode");
    EXPECT_EQ(popups(), 0);
}

TEST_F(SiegeOnMap, ItIsAnnouncedAndItsRewardsComeByMail)
{
    // Zero stands for no siege known. The start gives 1800 seconds, half an hour, and the same
    // length after a new login shows that the client got it from the server again.
    const auto length = []
    {
        const AllianceActivityInfo& siege = ActivityController::getInstance()->m_monsterSiege;
        return siege.siegeET - siege.siegeST;
    };
    EXPECT_EQ(length(), 0);
    (new MonsterSiegeStartCommand)->sendAndRelease();
    pass(1s);
    EXPECT_EQ(length(), 1800);
    logInAgain();
    EXPECT_EQ(length(), 1800) << "the warning is there again";
    // Reward mails are told from others by their title alone, in the language of the running game.
    const auto rewards = []
    {
        return std::ranges::count_if(GlobalData::shared()->mailMap, [](const auto& mail)
                                     { return mail.second->title == localText("133003"); });
    };
    EXPECT_EQ(rewards(), 0);
    // 36 minutes outlast the siege's 30, which leaves time for the mail that follows its end.
    // Exactly one is expected, so a doubled mail fails here too.
    wait(36min);
    pass(1s);
    EXPECT_EQ(rewards(), 1);
}

TEST_F(SiegeOnMap, EachWaveMarchesOnTheCityAndItsReportComesAlsoAfterALostLine)
{
    // Each call copies the list as it is at that moment. What front() gives belongs to that copy,
    // so it is used within the same statement and not kept by reference.
    const auto tower = [] { return EnemyInfoController::getInstance()->m_enemyInfos; };
    const auto reports = []
    {
        std::vector<MailInfo*> found = storedMails();
        // Other mails have a winPercent of 0, so what remains are reports of battles in which
        // something was won.
        std::erase_if(found, [](const MailInfo* mail) { return mail->winPercent == 0; });
        return found;
    };
    // Not a mere reading: the window is opened because that makes the client ask for the current
    // figures, and closed again after a second. This also refreshes userRank, which is why the
    // rank is still 0 before the first call after the battle and set after it.
    const auto kills = [this]
    {
        auto* window = open<AllianceActivityView>(ActivityController::getInstance()->getActObj("57007"));
        pass(1s);
        window->closeSelf();
        pass(1s);
        return ActivityController::getInstance()->m_monsterSiege.userKill;
    };
    (new MonsterSiegeStartCommand)->sendAndRelease();
    pass(2s);
    ASSERT_EQ(tower().size(), 1u);
    EXPECT_EQ(tower().front().type, static_cast<int>(EnemyInfo::monsters));
    EXPECT_EQ(kills(), 0);
    picture("siege-1-march");
    openPanel<AllianceWarView>(1);
    pass(1s);
    picture("siege-2-war-list");
    closeAll();
    openPanel<NewEnemyInfoMoreView>(tower().front().uuid, 417000005, tower().front().type);
    pass(1s);
    picture("siege-3-details");
    closeAll();
    map()->addPopupView(TroopInformationView::create(tower().front().uuid));
    pass(1s);
    picture("siege-3-troops");
    ASSERT_TRUE(findIn<TroopInformation>(scene()));
    EXPECT_THAT(::shownTexts(findIn<TroopInformation>(scene())),
                AllOf(HasSubstr("Centaur"), HasSubstr("Total: 60")));
    touch({320, 1000});
    pass(1s);

    // The wait is taken from the march itself, so it holds whatever distance the monsters have to
    // cover. The three seconds after it let the battle's news reach the client.
    wait(Seconds(tower().front().arrivalTime - worldTime()));
    pass(3s);
    picture("siege-4-battle");
    EXPECT_EQ(reports().size(), 1u);
    EXPECT_EQ(ActivityController::getInstance()->m_monsterSiege.userRank, 0);
    const int first = kills();
    EXPECT_GT(first, 0);
    EXPECT_THAT(ActivityController::getInstance()->m_monsterSiege.userRank,
                AllOf(testing::Gt(0), testing::Lt(12)));

    wait(1min);
    pass(2s);
    ASSERT_EQ(tower().size(), 1u) << "the second wave";
    Server::dropsLine();
    wait(4min);
    // The loss has to be awaited first. Right after the wait the client may still think itself
    // connected, and the second condition would then hold before the line was lost at all.
    await([] { return !NetController::shared()->isConnected(); });
    await([] { return NetController::shared()->isConnected(); });
    pass(10s);
    // The second battle was fought while the line was down. Its report must come after the
    // reconnection, next to the first, and the kills must have grown beyond those of the first
    // wave.
    ASSERT_EQ(reports().size(), 2u);
    EXPECT_GT(kills(), first);
    openPanel<BattleReportMailPopUpView>(reports().front());
    pass(1s);
    picture("siege-5-report");
    EXPECT_THAT(::shownTexts(top()), AllOf(HasSubstr("Victory"), HasSubstr("Centaur")));
}

TEST_F(SiegeOnMap, AnAllyIsHelpedFromTheWarListAndWhatTheHelpersSlayCounts)
{
    // With this effect on the player no wave heads for the own city. The kills checked at the end
    // are then owed to the troops sent to the ally.
    Server::changesPlayer(R"({"effectState": {"500000": "${now+7200000}"}})");
    (new MonsterSiegeStartCommand)->sendAndRelease();
    pass(2s);
    EXPECT_TRUE(EnemyInfoController::getInstance()->m_enemyInfos.empty()) << "nobody comes for the player";
    // The march on the ally is not among the enemies of the player, so it is sought among all
    // marches by its target. The check for end() must come before march is used.
    const auto march =
        std::ranges::find_if(world->marchInfo, [](const auto& entry)
                             { return entry.second.getTargetIndex() == static_cast<int>(at(allyCity)); });
    ASSERT_NE(march, world->marchInfo.end());
    map()->addPopupView(TroopInformationView::create(march->first));
    pass(1s);
    ASSERT_TRUE(findIn<TroopInformation>(scene()));
    EXPECT_THAT(::shownTexts(findIn<TroopInformation>(scene())), HasSubstr("Centaur"));
    touch({320, 1000});
    pass(1s);
    openPanel<AllianceWarView>(1);
    pass(1s);
    picture("siege-ally-1-list");
    const std::vector<AllianceWarCell*> rows = findDownwards<AllianceWarCell>(top());
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_THAT(::shownTexts(rows[0]), AllOf(HasSubstr("Mirela"), HasSubstr("Centaur")));
    // The point is given within the row and converted, so the touch lands on the same part of the
    // row wherever the list has put it.
    touch(rows[0]->convertToWorldSpace({450, 120}));
    pass(1s);
    picture("siege-ally-2-detail");
    tap(top<AllianceWarDetailView>(), "m_supportBtn");
    tap(top<YuanJunTipView>(), "m_sendBtn");
    tap(top<BattleView>(), "m_marchBtn");
    // The wounded are counted before the battle, because only the difference can be compared with
    // the report. Despite its name getTotalDead() is taken here as the number of wounded.
    const int wounded = ArmyController::getInstance()->getTotalDead();
    wait(4min);
    pass(3s);
    picture("siege-ally-3-battle");

    const std::vector<MailInfo*> reports = storedMails();
    const auto report =
        std::ranges::find_if(reports, [](const MailInfo* mail) { return mail->winPercent > 0; });
    ASSERT_NE(report, reports.end());
    openPanel<BattleReportMailPopUpView>(*report);
    pass(1s);
    picture("siege-ally-4-report");
    const int hurt = ArmyController::getInstance()->getTotalDead() - wounded;
    EXPECT_GT(hurt, 0);
    // The bars are the separators between the shown texts. With them the number has to match a
    // whole label: 5 wounded would not be found in a label of 15.
    EXPECT_THAT(::shownTexts(top()), HasSubstr("|Wounded|" + std::to_string(hurt) + "|"));
    closeAll();
    open<AllianceActivityView>(ActivityController::getInstance()->getActObj("57007"));
    pass(1s);
    EXPECT_GT(ActivityController::getInstance()->m_monsterSiege.userKill, 0);
}

TEST_F(SiegeOnMap, ARallyAgainstTheBossBeginsAtItsPlace)
{
    ActivityEventObj* event = ActivityController::getInstance()->getActObj("57003");
    ASSERT_TRUE(event);
    // The answer is held back until another window has been opened. This fixes an order that would
    // otherwise depend on chance, and the map must still go to the boss and open its window.
    server.holds("get.act.boss.point");
    tap(open<AllianceActBossView>(event), "m_btnBattle");
    open<TipsView>("", 0); // the player looks elsewhere meanwhile
    server.releases("get.act.boss.point");
    awaitArea();
    pass(1s);
    EXPECT_TRUE(top<ActBossPopUp>());
}

TEST_F(SiegeOnMap, ABeatenBossIsBackAfterAWhile)
{
    meansToDiffer();
    Server::changesPlayer(R"({"army": [{"id": "107000", "free": 1000000}]})");
    // A million soldiers are sent so that the boss is surely beaten. After ten minutes the server
    // answers with 137469 instead of a place, and an hour later it names the same place again.
    askServer("world.march", json(R"({"type": 6, "point": ?, "soldiers": {"107000": 1000000}})", at(boss)));
    wait(10min);
    EXPECT_THAT(askServer("get.act.boss.point"), HasSubstr("137469"));
    wait(1h);
    EXPECT_THAT(askServer("get.act.boss.point"), HasSubstr(std::to_string(at(boss))));
}

TEST_F(Siege, EachPhaseHasItsOwnButtonsAndTimes)
{
    struct Case
    {
        const char* times;
        const char* more;
        const char* group;
        std::string text;
    };
    const char* held = R"("userState": 2)";
    // The cases go through the event in order: no time set, not begun, begun without a siege,
    // siege running, siege over with rewards to come, rewards given, event over. The clock texts
    // follow from the offsets: 60 gives 00:01:00, 900 gives 00:15:00 and the next round in 20
    // gives 00:00:20. The first case repeats activityST as a plain 0, since an offset of 0 would
    // mean now.
    const Case cases[] = {
        {"activityST=0 activityET=0", R"("activityST": 0)", "m_readyNode", localText("105800")},
        {"activityST=60 activityET=900", "", "m_readyNode", localText("105804", {"00:01:00"})},
        {"activityST=-60 activityET=900", "", "m_startNode", localText("105805", {"00:15:00"})},
        {"activityST=-60 activityET=900 siegeST=-30 siegeET=300 rewardTime=400 nextRoundTime=20", "",
         "m_detailNode", localText("133037") + localText("133038", {"00:00:20"})},
        {"activityST=-60 activityET=900 siegeST=-30 siegeET=-5 rewardTime=100", held, "m_readyNode",
         localText("133090")},
        {"activityST=-60 activityET=900 siegeST=-30 siegeET=-9 rewardTime=-5", held, "m_readyNode",
         localText("133081")},
        {"activityST=-60 activityET=-5", "", "m_readyNode", localText("133081")},
    };
    for (const Case& each : cases)
    {
        // Without this the siege of one case would still be there in the next, whose answer may
        // not mention it. The texts are then checked right after the reply, before a second can go
        // by and change the clocks.
        siege() = AllianceActivityInfo();
        auto* window = open<AllianceActivityView>(eventFrom(-60, 900).getObject());
        reply("monster.siege.activity.info", info(each.times, each.more));
        EXPECT_FALSE(isWaiting());
        // All three groups are checked, not only the expected one, so that two groups shown at
        // once fail as well.
        for (const char* group : {"m_readyNode", "m_startNode", "m_detailNode"})
            EXPECT_EQ(node(window, group)->isVisible(), group == std::string(each.group)) << each.times;
        EXPECT_THAT(::shownTexts(window), HasSubstr(each.text)) << each.times;
        window->closeSelf();
        pass(100ms);
    }
}

TEST_F(Siege, AnOpenWindowFollowsTheEventAndAsksForLateWavesFiveTimes)
{
    // The event begins in four seconds, and from here on each request is refused. After six
    // seconds the window must have changed to the started state by its own clock, with the round
    // from this first filling untouched.
    siege().parse(serverData(info("activityST=4 activityET=600")));
    auto* window = open<AllianceActivityView>(eventFrom(4, 600).getObject());
    server.replies("monster.siege.activity.info", R"({"errorCode": "102197"})");
    pass(6s);
    EXPECT_TRUE(node(window, "m_startNode")->isVisible());
    EXPECT_EQ(siege().round, 2) << "a refusal tells nothing of the siege";

    // The next wave was due a second ago, so the window asks for news of it. In a whole minute it
    // may do so five times and no more. With the 35 seconds after that, 95 have gone by: the
    // siege's end at 90 is past and the window returns to the ready group.
    siege().parse(serverData(
        info("activityST=-60 activityET=600 siegeST=-30 siegeET=90 rewardTime=95 nextRoundTime=-1")));
    const size_t before = server.sent("monster.siege.activity.info").size();
    pass(60s);
    EXPECT_EQ(server.sent("monster.siege.activity.info").size(), before + 5);
    pass(35s);
    EXPECT_TRUE(node(window, "m_readyNode")->isVisible()) << "the last wave is over";
    EXPECT_FALSE(node(window, "m_detailNode")->isVisible());
}

TEST_F(Siege, WhatAnotherLeaderHasCalledShowsWhenAnOpenWindowIsLaidOutAnew)
{
    for (const bool isLaidOutAnew : {false, true})
    {
        siege() = AllianceActivityInfo();
        // The start decides the case. With -60 the event was already running when the window
        // opened, and the push changes nothing in it. With 2 it begins while the window is open,
        // and the layout that is renewed from then on picks up the pushed times.
        const int start = isLaidOutAnew ? 2 : -60; // from the event's start on it is, again and again
        auto* window = open<AllianceActivityView>(eventFrom(start, 600).getObject());
        reply("monster.siege.activity.info", info("activityST=" + std::to_string(start) + " activityET=600"));
        pass(4s);
        EXPECT_TRUE(shows(window, "m_btnBattle"));
        const size_t asked = server.sent("monster.siege.activity.info").size();
        push("push.monster.attack", json(R"({"type": 1, "siegeST": ?, "siegeET": ?})", in(0), in(1800)));
        pass(2s);
        EXPECT_EQ(node(window, "m_detailNode")->isVisible(), isLaidOutAnew);
        EXPECT_EQ(shows(window, "m_btnBattle"), !isLaidOutAnew);
        // The number of requests must stay the same: what the window shows comes from the push
        // itself and not from a new question to the server.
        EXPECT_EQ(server.sent("monster.siege.activity.info").size(), asked);
        window->closeSelf();
        pass(100ms);
    }
}

TEST_F(Siege, OnlyLeadersStartItAndALostStartFreesTheScreen)
{
    siege().parse(serverData(info("activityST=-60 activityET=600")));
    // Opens the window anew for each attempt, with a running event and no siege, the state in
    // which the start button is offered.
    const auto press = [this]
    {
        auto* window = open<AllianceActivityView>(eventFrom(-60, 600).getObject());
        reply("monster.siege.activity.info", info("activityST=-60 activityET=600"));
        tap(window, "m_btnBattle", 500ms);
    };
    AllianceInfo::own().rank = 3;
    press();
    EXPECT_TRUE(top<TipsView>());
    closeAll();

    AllianceInfo::own().rank = 4;
    for (const bool isRefused : {true, false})
    {
        press();
        // No time may pass after the yes, so that the waiting state is seen before an answer or
        // the loss of it ends it.
        sayYes(0s);
        EXPECT_TRUE(isWaiting());
        if (isRefused)
            reply("monster.siege.start", R"({"errorCode": "E100000"})");
        else
            giveUp();
        EXPECT_FALSE(isWaiting());
        closeAll();
    }
    // The rank is still 4 here, so it is the lack of an alliance alone that leads to the window
    // for joining one.
    global()->playerInfo.setAllianceId("");
    press();
    EXPECT_TRUE(top<JoinAllianceView>());
}

TEST_F(Siege, RewardsAreAskedForOnceAndEmptyOnesDoNoHarm)
{
    // These kills are measured against the two goals below. For the first, 60 reaches the 50 for a
    // member but 10 misses the 500 for the alliance; for the second, both reach 0. That makes the
    // three green marks and the one red.
    siege().parse(serverData(info("activityST=-60 activityET=600", R"("userKill": 60, "allKill": 10)")));
    auto* window = open<AllianceActivityRewardView>();
    reply("monster.siege.reward.info", R"({"msReward": {"allianceKill": [], "gole": [
        {"rank": 0, "memberKill": 50, "allianceKill": 500}, {"rank": 30, "memberKill": 0, "allianceKill": 0}]}})");
    EXPECT_FALSE(isWaiting());
    // Ranks count from 0 and are shown one higher: 0 becomes "I". Rank 30 appears as "31" in plain
    // digits, as the Roman numerals do not go that far.
    EXPECT_THAT(::shownTexts(window),
                AllOf(HasSubstr(localText("133019", {"I"})), HasSubstr(localText("133088")),
                      HasSubstr(localText("133019", {"31"})), HasSubstr(localText("133087"))));
    EXPECT_EQ(spritesShownIn(window, "green_yes.png").size(), 3u);
    EXPECT_EQ(spritesShownIn(window, "red_no.png").size(), 1u);
    touch(node(window, "m_tab3"));
    EXPECT_THAT(::shownTexts(window), HasSubstr("5000+"));
    window->closeSelf();

    window = open<AllianceActivityRewardView>();
    // The first answer had no allianceKill rows, and the second window asks again. This one fills
    // both lists, so the third window below sends nothing and the count stays at 2. One goal must
    // remain, not three, as the new list replaces the old.
    reply("monster.siege.reward.info",
          R"({"msReward": {"allianceKill": [{"rank": 0}], "gole": [{"rank": 4}]}})");
    EXPECT_EQ(events()->m_siegeGoalRewards->count(), 1) << "they are replaced, not doubled";
    window->closeSelf();
    open<AllianceActivityRewardView>();
    EXPECT_EQ(server.sent("monster.siege.reward.info").size(), 2u);
}

TEST_F(Siege, TheBossWaitsForItsTimeAndARefusedRallyFreesTheButton)
{
    auto* window = open<AllianceActBossView>(eventFrom(3, 20).getObject());
    EXPECT_THAT(::shownTexts(window), AllOf(HasSubstr("00:00:0"), Not(HasSubstr(localText("137447")))));
    picture("Boss-coming");
    // One second past the start at 3, so the button now works. The refusal must end the waiting,
    // or the screen would stay blocked.
    pass(4s);
    touch(node(window, "m_btnBattle"));
    EXPECT_TRUE(isWaiting());
    reply("get.act.boss.point", R"({"errorCode": "E100000"})");
    EXPECT_FALSE(isWaiting());

    global()->playerInfo.setAllianceId("");
    // The open window notices the change of alliance within a second: the button goes and a text
    // takes its place.
    pass(1s);
    EXPECT_THAT(::shownTexts(window), HasSubstr(localText("137448")));
    EXPECT_FALSE(node(window, "m_btnBattle")->isVisible());
    global()->playerInfo.setAllianceId("a1");
    // Together with the 4 and 1 seconds before, 25 have passed, and the event ended at 20. The
    // alliance is back, so only the end can be what keeps the touch from sending a second request.
    pass(20s);
    touch(node(window, "m_btnBattle"));
    EXPECT_EQ(server.sent("get.act.boss.point").size(), 1u) << "it has gone";
    touch({320, 20});
    pass(500ms);
    EXPECT_FALSE(top()) << "a touch beside the window closes it";
}
