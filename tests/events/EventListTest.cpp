/*
 * Checks the state behind the events, without opening their windows by touch: the list and its
 * order, the score event, contests, exchanges, the rotation of advertisements, prices, links,
 * posts, world times and the maze. The test plays the server, so a typical case feeds in a list, a
 * reply or a push and then reads the controllers' fields. Listeners record which notifications
 * went out and with what text, and the kit's server and platform records show what the client
 * asked for. Much of this state is in singletons, so a case first sets what it depends on.
 */
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Net/command/EventCommands.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/LordCommands.h"
#include "controller/CommodityController.h"
#include "controller/FreeBuffController.h"
#include "controller/GameController.h"
#include "controller/MazeController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Told.h"
#include "model/GoldExchangeItem.h"
#include "model/MonthCardInfo.h"
#include "model/stateEffect.h"
#include "tests/events/WithEvents.h"

#include <set>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
constexpr int token = 200201;
constexpr int otherToken = 200301;
constexpr int prize = 200202;

class Events : public WithEvents
{
protected:
    static std::string event(int id, int start, int end, const std::string& more = "")
    {
        // Start and end are seconds from the present, so a negative start is an event that has
        // begun and a negative end one that is over. The extra text goes in unquoted, as further
        // JSON members.
        return json(R"({"id": ?, "startTime": ?, "endTime": ?, ...})", id, in(start), in(end), more);
    }
    static std::vector<std::string> idsOf(const ValueArray* list)
    {
        std::vector<std::string> ids;
        for (RefObject* element : *list)
            ids.push_back(static_cast<ActivityEventObj*>(element)->id);
        return ids;
    }
    static void signInToSocialNetwork()
    {
        // The id is there just for the login and is cleared at once, while the sign-in itself
        // lasts until fbLogout.
        setProperty("shell.socialUid", "7");
        FBUtilies::fbLogin();
        setProperty("shell.socialUid", "");
    }
    void pushContest(int kind, int end, const std::string& more = "")
    {
        push("act.score.gcm", json(R"({"t": ?, "et": ?, ...})", kind, in(end), more));
    }
    void openExchange()
    {
        // The event must be in the list before its exchange is asked for, since the query names
        // the listed ids. The reply also holds actId 1, which is not listed and gets no levels.
        // The last digit of a type is its level: 11 is level 1 and 12 is level 2. Level 2 costs
        // token 200201 twice and 200301 once.
        events()->paraseEventObj(listOf(event(57004, -10, 1000, R"("exchange": 2)")));
        events()->startGetAct6Data();
        reply("act.exchange", R"({"exchange": [{"actId": 1, "info": [{}]},
            {"actId": 57004, "freeNum": 2, "exchangeId": "200201;;200301", "info": [
                {"type": 11, "id": [200301]},
                {"type": 12, "multiple": 3, "id": [200201, 200201, 200301], "allReward":
                    [[{"type": 7, "value": {"id": 200202}}], [{"type": 5, "value": 9}], []]}]}]})");
    }
};
} // namespace

TEST_F(Events, TheListKeepsItsKindsAndOrdersThemByTime)
{
    // Running events come first, the earliest start ahead and equal starts as the server sent
    // them; then those to come, then those that are over. So 57007 and 57006, begun 5 seconds ago,
    // precede 57000, which begins now. 57005 goes to the special list, 57004 with "exchange": 1 to
    // neither list, and the bare 5 is skipped.
    events()->paraseEventObj(listOf(
        event(57001, -20, -10) + "," + event(57002, 50, 90) + "," + event(57005, 0, 9) + "," +
        event(57007, -5, 9, json(R"("siegeST": ?)", in(7))) + "," + event(57004, 0, 9, R"("exchange": 1)") +
        "," + event(57006, -5, 9, R"("firstEnter": 1)") + ",5," + event(57000, 0, 9, R"("popup": 0)")));
    EXPECT_THAT(idsOf(events()->m_eventList), ElementsAre("57007", "57006", "57000", "57002", "57001"));
    EXPECT_THAT(idsOf(events()->m_specialList), ElementsAre("57005"));
    EXPECT_THAT(events()->m_exchangeRefreshInfos, IsEmpty());
    EXPECT_EQ(events()->m_monsterSiege.siegeST, noon() + zone + 7);
    EXPECT_TRUE(global()->crossFightFirstEnter);
    // 57000 is running too, but its "popup": 0 keeps it out.
    EXPECT_EQ(events()->getRunningPopEvent(), "57007;57006;");

    // Once ended, they stand as the server named them, whatever groups they went through.
    global()->setWorldTime(noon() + 100, zone / 3600);
    events()->sortActivityArr();
    EXPECT_THAT(idsOf(events()->m_eventList), ElementsAre("57001", "57002", "57007", "57006", "57000"));

    // A new list replaces the old one. A running event counts down to its end, and 3725 seconds
    // are 1 hour, 2 minutes and 5 seconds; the one to come, further below, counts down to its
    // start.
    events()->paraseEventObj(listOf(event(57001, -10, 3725)));
    EXPECT_FALSE(events()->isHasAct("57007"));
    EXPECT_EQ(events()->getActivityInfo(), "Harvest feast ends in 01:02:05");
    events()->paraseEventObj(listOf(event(57002, 60, 3725)));
    EXPECT_EQ(events()->getActivityInfo(), "Great hunt begins in 00:01:00");
}

TEST_F(Events, TheScoreEventIsFetchedOnceAndPushesChangeWhatTheyName)
{
    // The listener is made before the query, so that it hears both the first reply and the later
    // push.
    const Listener listener({ActivityController::initActivityEvent, ActivityController::updateActivityEvent});
    events()->loginEventData();
    reply("score.login", R"({"scoreAct": {"id": 4, "curPhase": 0, "maxPhase": 4, "rankReward": [{}]}})");
    events()->loginEventData();
    // The push names just the phase and the end. The highest phase and the rewards must survive
    // from the reply, and both phases are kept one higher than sent: 1 becomes 2, and 4 becomes 5.
    push("push.score.update", json(R"({"scoreAct": {"curPhase": 1, "endTime": ?}})", in(500)));

    ActivityEventInfo& score = events()->m_currentEvent;
    EXPECT_EQ(server.sent("score.login").size(), 1u);
    EXPECT_EQ(listener.heard.size(), 2u);
    EXPECT_THAT((std::vector{score.curPhase, score.maxPhase, score.getRankReward()->count()}),
                ElementsAre(2, 5, 1));
    EXPECT_NEAR(score.endTime, noon() + zone + 500, 1);
}

TEST_F(Events, AContestTakesThePrizesOfItsLevelsBracket)
{
    const std::string table = R"("lv": "5;10;20", "action": "1;5|2", "scoreRange": "1;2|3;4|50;60",
        "prize": {"lv0": [[{"type": 5, "value": 7}]], "lv2": [[], [{"type": 5, "value": 9}], [{"type": 1}]]})";
    // The bracket is the place of the first bound above the level: 3 lies below 5 and takes lv0, 5
    // is below 10 and takes lv1, which has no prizes, and 12 is below 20 and takes lv2. Level 25
    // is above all bounds and stays with the last. In lv2 the empty first step is skipped, the
    // second needs the second number of "50;60", and the third, without a value or a score, reads
    // 0/0.
    const std::pair<int, std::string> cases[] = {{3, "7/1 "}, {5, ""}, {12, "9/60 0/0 "}, {25, "9/60 0/0 "}};
    for (const auto& [level, expected] : cases)
    {
        pushContest(2, 100, json(R"(..., "level": ?)", table, level));
        std::string prizes;
        for (RefObject* element : *events()->m_activities.at(2)->prizes)
            prizes += static_cast<ValueDict*>(element)->getText("value") + "/" +
                      static_cast<ValueDict*>(element)->getText("need") + " ";
        EXPECT_EQ(prizes, expected) << level;
    }
    // The pair "1;5" is kept, while "2" has no second number and is dropped.
    EXPECT_EQ(events()->m_activities.at(2)->actions, (std::map<int, int>{{1, 5}}));
}

TEST_F(Events, ContestsLeaveOneByOneWhenTheirTimeIsOver)
{
    pushContest(3, -5);
    pushContest(1, 3);
    pushContest(2, 9);
    // The contest of kind 3 had ended before it was pushed and is not kept.
    EXPECT_EQ(events()->m_activities.size(), 2u);
    const Listener listener({ActivityController::activityNumChange});
    // After 5 seconds just the contest that ends at 3 is gone; after 11 the one that ends at 9 is
    // gone too. Each departure is told once.
    pass(5s);
    EXPECT_EQ(listener.heard.size(), 1u);
    EXPECT_TRUE(events()->hasActivity(2));
    pass(6s);
    EXPECT_EQ(listener.heard.size(), 2u);
    EXPECT_THAT(events()->m_activities, IsEmpty());
}

TEST_F(Events, ALogOutLeavesNothingOfTheAccount)
{
    // One value is set for each thing that the reset must clear, across several controllers,
    // because an expectation about a field that was empty from the start would prove nothing.
    openExchange();
    pushContest(2, 100);
    port()->m_cargoTime = 5;
    events()->m_monsterSiege.parse(serverData(R"({"round": 3})"));
    events()->parssDragonData(serverData(R"({"state": 2, "enemy": {}})"));
    events()->m_ckfLeaveData = serverData(R"({"uid": "7", "serverInfo": {}})");
    FreeBuffController::getInstance()->m_freeBuffTime = 600;
    CommodityController::getInstance()->m_offers = {"700101"};
    LogoutCommand::resetClient(false);

    EXPECT_FALSE(events()->isHasAct("57004"));
    EXPECT_FALSE(events()->hasActivity(2));
    EXPECT_THAT(events()->m_exchangeLevels, IsEmpty());
    EXPECT_FALSE(events()->m_dragonEnemy);
    EXPECT_EQ(events()->m_monsterSiege.round, 0);
    EXPECT_EQ(port()->m_cargoTime, 0);
    EXPECT_FALSE(events()->m_ckfLeaveData);
    EXPECT_FALSE(FreeBuffController::getInstance()->getShowFreeBuff());
    EXPECT_THAT(CommodityController::getInstance()->m_offers, IsEmpty());
}

TEST_F(Events, AnExchangeTakesTheOldCostAndShowsTheNextOffer)
{
    openExchange();
    EXPECT_EQ(server.sent("act.exchange").at(0)["ids"], "57004");
    EXPECT_EQ(events()->m_exchangeLevels.size(), 1u);
    // The empty part between the two semicolons gives no id.
    EXPECT_THAT(events()->m_exchangeRefreshInfos.at("57004").exchangeIds, ElementsAre("200201", "200301"));
    // Level 2 needs two of the first token, so one of each isn't enough. Level 3 was not in the
    // reply and can't be exchanged at all.
    item(token).setCNT(1);
    item(otherToken).setCNT(1);
    EXPECT_FALSE(events()->checkCanExchange2("57004", 2));
    item(token).setCNT(2);
    EXPECT_TRUE(events()->checkCanExchange2("57004", 2));
    EXPECT_FALSE(events()->checkCanExchange2("57004", 3));

    const Listener listener({ActivityController::exchanged});
    events()->startAct6Exchange("57004", 2);
    // One reply brings both the goods and the next offer, whose cost is the prize itself. The cost
    // must be taken from the offer that stood before: two tokens and one of the other go, and the
    // three new prizes stay untouched.
    reply("act.ex.reward", R"({"actId": 57004, "exchange": {"type": 12, "id": [200202]},
        "reward": [{"type": 7, "value": {"itemId": 200202, "count": 3, "uuid": "p"}}]})");
    EXPECT_EQ(server.sent("act.ex.reward").at(0)["type"], "12");
    EXPECT_THAT(listener.heard, ElementsAre("2"));
    EXPECT_THAT((std::vector{item(token).getCNT(), item(otherToken).getCNT(), item(prize).getCNT()}),
                ElementsAre(0, 0, 3));
    EXPECT_THAT(shownTexts(), testing::Contains("+ 3"));
    const ActExc2Info& next = events()->m_exchangeLevels.at("57004").at(2);
    EXPECT_THAT(next.costIds, ElementsAre("200202"));
    EXPECT_THAT(next.rewardIds, ElementsAre("200202"));
    // The new offer names no multiple, so the former 3 stays.
    EXPECT_EQ(next.multiple, 3);
}

TEST_F(Events, ARefusedOrLostExchangeCostsNothingAndSaysSo)
{
    openExchange();
    item(otherToken).setCNT(1);
    const Listener failures({ActivityController::exchangeFailed, ActivityController::exchangeRefreshFailed});
    const Listener successes({ActivityController::exchanged, ActivityController::exchangeRefreshed});
    // Four ways to fail, one after the other: a refused exchange, a refresh answered with nothing
    // in it, and one of each that gets no answer. An exchange that fails tells its level, a
    // refresh its event.
    events()->startAct6Exchange("57004", 1);
    reply("act.ex.reward", R"({"errorCode": "E100000"})");
    events()->startAct6Refresh("57004");
    reply("act.ex.flush", "{}");
    events()->startAct6Exchange("57004", 2);
    events()->startAct6Refresh("57004");
    giveUp();
    EXPECT_THAT(failures.heard, ElementsAre("1", "57004", "2", "57004"));
    EXPECT_THAT(successes.heard, IsEmpty());
    EXPECT_EQ(item(otherToken).getCNT(), 1);
}

TEST_F(Events, ARefreshReplacesTheLevelsThatItBrings)
{
    openExchange();
    const Listener listener({ActivityController::exchangeRefreshed});
    events()->startAct6Refresh("57004");
    // Type 21 replaces level 1, and since it names no cost, none is left of the old one. Level 2
    // and the number of free refreshes are not in the reply and stay.
    reply("act.ex.flush", R"({"flush": {"refresh": 1, "info": [{"type": 21}]}})");
    EXPECT_THAT(listener.heard, ElementsAre("57004"));
    const Act2RefrshInfo& refresh = events()->m_exchangeRefreshInfos.at("57004");
    EXPECT_THAT((std::vector{refresh.refreshCount, refresh.freeNum}), ElementsAre(1, 2));
    EXPECT_THAT(events()->m_exchangeLevels.at("57004").at(1).costIds, IsEmpty());
    EXPECT_EQ(events()->getExchangeLevelByType("57004", 12), 2);
}

TEST_F(Events, TheRotationAdvancesOnlyWithSomethingToShowAndBeginsAnewEachDay)
{
    // Gives the stored index after one entry into the city. It grows when something was shown, so
    // an unchanged number means that nothing was.
    const auto enter = []
    {
        events()->showEnterView();
        return UserDefaults::shared()->getInt("recharge.actv.popup.view.idx");
    };
    // The day is made to end in 100 seconds, so that the end of the test can step over it.
    global()->nextDayTime = static_cast<double>(noon() + 100);
    events()->initViewConfig(
        serverData(R"({"k1": "event_pop;5|gift_pop", "k2": "sign_pop;5", "k4": "x;1"})"));
    EXPECT_EQ(enter(), 0);

    events()->paraseEventObj(listOf(R"({"id": 57001})"));
    global()->activityPopupTimes = 1;
    EXPECT_EQ(enter(), 0) << "events were advertised often enough";
    events()->m_eventPopTimes = 1;
    EXPECT_EQ(enter(), 1);
    EXPECT_EQ(enter(), 1) << "no sign-in is due";

    global()->facebookGiftValue = 1;
    EXPECT_EQ(enter(), 2);
    EXPECT_EQ(enter(), 3) << "the last entry serves on";

    port()->m_isValid = 1;
    GoldExchangeItem& pack = global()->goldExchangeItems["9"];
    pack.type = "3";
    pack.popup = 1;
    EXPECT_EQ(enter(), 3) << "the sale has ended";
    // The pack had no end until now and counted as over; with an end that lies ahead, it is shown
    // and the index moves on.
    pack.end = worldTime() + 50;
    EXPECT_EQ(enter(), 4) << "a sale steps in";

    // The world time passes the day's end at noon + 100, and the tick takes notice: the index
    // begins at 0 and the next end is 86400 seconds later. The event list is emptied and the sale
    // is over by then, so nothing is shown that would move the index on to 1.
    global()->setWorldTime(noon() + 200, zone / 3600);
    GameController::getInstance()->onTime(0);
    events()->paraseEventObj(nullptr);
    EXPECT_EQ(enter(), 0);
    EXPECT_EQ(global()->nextDayTime, noon() + 100 + 86400);
}

TEST_F(Events, TrialPricesRiseToTheLastAndStartOverTheNextDay)
{
    // The empty part is skipped, which leaves three prices: 100, 200 and 500. Whoever has bought
    // more often than that pays the last.
    events()->parseActConfig2(serverData(R"({"k8": "100;200;;500", "k9": ""})"));
    global()->nextDayTime = static_cast<double>(noon() + 12 * 3600);
    events()->m_trialStamp = static_cast<int>(noon() - 3600);
    for (const auto& [bought, price] : {std::pair{0, 100}, {1, 200}, {2, 500}, {5, 500}})
    {
        events()->m_buyTrial = bought;
        EXPECT_EQ(events()->getNewTrialGold(), price);
    }
    EXPECT_EQ(events()->getMoredAtkGold(), 0);
    // The day runs from noon - 12 hours to noon + 12 hours. A stamp 13 hours before noon belongs
    // to yesterday, so the five purchases no longer count and the first price returns.
    events()->m_trialStamp = static_cast<int>(noon() - 13 * 3600);
    EXPECT_EQ(events()->getNewTrialGold(), 100);
    EXPECT_FALSE(events()->checkIsToday(noon() - 31 * 86400)) << "the same day of another month";
    EXPECT_EQ(events()->m_dragonRankInfos.at("2_3").min_A, 1000);
}

TEST_F(Events, AnAppLinkIsClaimedOnce)
{
    const std::pair<const char*, const char*> links[] = {{"fbAPPLink", "app://?request_ids=123&ref=x"},
                                                         {"iso_fbAPPLink", "app://?feed_key=abc_feed"},
                                                         {"fbAPPLink", "app://?request_ids"}};
    // Each link is handled twice and must work once, so three links give three messages to the
    // platform and not six. The last has no value after its name and brings no claim; "abc_feed"
    // loses its ending.
    for (const auto& [key, link] : links)
    {
        UserDefaults::shared()->setText(key, link);
        events()->rewardRecordHandle();
        events()->rewardRecordHandle();
    }
    pass(100ms);
    std::vector<std::string> claims;
    for (const Received& claim : server.sent("feedReward"))
        claims.push_back(claim["key"] + "/" + claim["type"]);
    EXPECT_THAT(claims, ElementsAre("123/1", "abc/0"));
    EXPECT_THAT(asked("appEventFBEntrance"), ElementsAre("request", "feed", "request"));
}

TEST_F(Events, TheWishesShareOneLimitOfPosts)
{
    for (const char* kind : {"wishing_five", "wishing_ten"})
        global()->facebookShareConfigs[kind] = serverData(
            R"({"ON": 1, "Limit": 600, "method": "m", "object_type": "t", "object": "{0} got {1}", "ref": "r"})");
    // Before the sign-in nothing is posted, and the attempt doesn't use up the limit, or the next
    // post would fail.
    events()->facebookPostMethod("wishing_five", nullptr);
    EXPECT_THAT(asked("facebookPostMethod"), IsEmpty());

    signInToSocialNetwork();
    events()->facebookPostMethod("wishing_five", listOf(R"("A", "B")"));
    // 100 seconds after the first post the other wish is still held back by the limit of 600; at
    // 700 it goes through. Without a list of values the placeholders stay as they are.
    global()->setWorldTime(noon() + 100, 0);
    events()->facebookPostMethod("wishing_ten", listOf(R"("C", "D")"));
    global()->setWorldTime(noon() + 700, 0);
    events()->facebookPostMethod("wishing_ten", nullptr);
    EXPECT_THAT(asked("facebookPostMethod"), ElementsAre("m|t|A got B|||r", "m|t|{0} got {1}|||r"));
    FBUtilies::fbLogout();
}

TEST_F(Events, ARefusalReachesOnlyTheFailCallbackOfAScoreQuery)
{
    CommandOutcome answers;
    answers.listenTo(new GetActivityDetailCommand())->sendAndRelease();
    reply("score.info", R"({"errorCode": "E100000"})");
    answers.listenTo(new AnniversaryGetCommand())->sendAndRelease();
    reply("1year.info", R"({"errorCode": "E100000"})");
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
    answers.listenTo(new GetFightInfoCommand(0, 20, 7))->sendAndRelease();
    reply("kingdom.fight.bulletin", "{}");
    // Three queries have gone out but two outcomes are heard, so one of the two refusals calls no
    // callback. Neither opened a window.
    EXPECT_EQ(answers.heard, "failure, success with data");

    const Listener listener({ActivityController::initActivityEvent});
    answers.listenTo(new ActivityEventCommand())->sendAndRelease();
    reply("score.login", R"({"errorCode": "E100000", "scoreAct": {"id": 4}})");
    EXPECT_EQ(answers.heard, "failure, success with data, failure");
    // The refused reply carries an event all the same, and it must not be taken over. This
    // refusal, unlike those above, opens a window.
    EXPECT_THAT(listener.heard, IsEmpty());
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 1);
}

TEST_F(Events, TheWorldLearnsItsTimesFromReplyAndPush)
{
    const WorldController* world = WorldController::getInstance();
    (new WorldActivityGetCommand())->sendAndRelease();
    // Times come in seconds and are kept in milliseconds. The reply wraps its entries in a list,
    // while the push is a bare entry that replaces the one of the same kind.
    reply("act.ls", R"({"act": [{"t": 0, "opt": 10, "st": 20, "et": 30}]})");
    EXPECT_EQ(world->worldActivities.at(WorldActivityType::throne).endTime, 30000);
    push("push.act.time", R"({"t": 0, "opt": 10, "st": 20, "et": 40})");
    EXPECT_EQ(world->worldActivities.at(WorldActivityType::throne).endTime, 40000);
}

TEST_F(Events, WinPointsBuyAStatus)
{
    global()->statusEndTimes[500001] = 99;
    (new WinPointsUseCommand("1"))->sendAndRelease();
    // The points lose their fraction. The old status gets the end time 0 but stays in the map, and
    // the end of the new one is kept in two units: 5000 milliseconds for the protection, and 5
    // seconds plus the zone among the statuses.
    reply("winpoints.use", R"({"remainPoints": 12.7, "itemEffectObj": {"oldStatus": 500001,
        "effectState": {"500002": 5000}, "status": [{"effNum": 68, "effVal": 25, "stateId": 500002}]}})");
    EXPECT_EQ(global()->playerInfo.winPoint, 12);
    EXPECT_EQ(global()->playerInfo.protectionEndTime, 5000);
    EXPECT_EQ(global()->statusEndTimes, (std::map<int, double>{{500001, 0}, {500002, 5 + zone}}));
    EXPECT_EQ(global()->stateEffects.at(68).at(0).effVal, 25);
}

TEST_F(Events, EachCycleOfAttacksHasAnIslandWithFiveFlagsOnLand)
{
    MazeController* maze = MazeController::getInstance();
    WorldController* world = WorldController::getInstance();
    world->enterMap(WorldController::getMapTypeByDefault());
    maze->resetMap();
    EXPECT_EQ(maze->m_cellStates.size(), 54u);
    EXPECT_EQ(MazeController::getRealPosByIndex(5052), Point(68, -34));

    for (int attacks = 0; attacks < 200; ++attacks)
    {
        const std::map<int, int> before = maze->m_cellStates;
        maze->generateNewMaze();
        maze->resetOpenIdx();
        // Five attacks make a cycle. Attack 7, for instance, opens flag 3 and finds the island of
        // attack 5 unchanged; attack 10 gets a new one.
        EXPECT_EQ(maze->m_openIdx, attacks % 5 + 1);
        EXPECT_EQ(maze->m_cellStates == before, attacks % 5 != 0) << attacks;
        // Tiles whose state isn't above 0 are left out and a set drops repetitions, so five
        // entries mean five different tiles.
        std::set<int> flagged;
        for (const auto& [slot, tile] : maze->m_openSlots)
            if (maze->m_cellStates.at(tile) > 0)
                flagged.insert(tile);
        EXPECT_EQ(flagged.size(), 5u) << attacks;
        // The entry must be added last: the number of attacks made is read from these entries, and
        // it has to equal the loop's counter at the next turn.
        world->detailEntries->add("attack");
    }
}
