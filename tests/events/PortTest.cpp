/*
 * Tests the controllers behind the port and festival events, mostly without opening their windows.
 * A test starts a request or hands over a reply, then compares the controller's fields, the items
 * owned, the notices heard and the labels flying on the popup layer. Refusals are mixed in to show
 * which values they may change. The last fixture plays against the local server instead, which
 * decides itself what a claim brings.
 */
#include "Ext/GUI/CCModelLayerColor.h"
#include "controller/AllianceManager.h"
#include "controller/ChristmasActController.h"
#include "controller/SceneController.h"
#include "kit/Player.h"
#include "tests/events/WithEvents.h"
#include "view/popup/city/TimeExchangeView.h"
#include "view/popup/events/PortActView.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
// These ids also stand as plain numbers in the JSON of the replies, so both have to change
// together.
constexpr int speedUp = 200201;
constexpr int wood = 200301;

class Port : public WithEvents
{
protected:
    static Node* stage()
    {
        return SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    }
    /** Each with the place of its picture: "+ 5 at 320,292". */
    static std::vector<std::string> flying()
    {
        std::vector<std::string> gains;
        for (CCLabelQJ* label : findAll<CCLabelQJ>(stage()))
        {
            // The label's parent is what gets placed in the row, so its position is the one to
            // report.
            const Point place = label->getParent()->getPosition();
            gains.push_back(std::string(label->getString()) + " at " + std::to_string(std::lround(place.x)) +
                            "," + std::to_string(std::lround(place.y)));
        }
        return gains;
    }
};

class Festival : public WithEvents
{
protected:
    static ChristmasActController* festival() { return ChristmasActController::getInstance(); }
};

class PortOfTheLocalServer : public Player
{
};
} // namespace

TEST_F(Port, TheTimeOnlineRunsOnAndTheServerCanPutItRight)
{
    port()->parseTimeDiv(serverData(R"({"k1": 10, "k2": 30, "k4": 60})"));
    // Minutes become seconds and a limit counts once it is reached: 599 is below 10 * 60, 1800 is
    // exactly 30 * 60. As k3 is missing, k4 is not reached even by 100000 seconds.
    for (const auto& [seconds, level] : {std::pair{599, 0}, {1799, 1}, {1800, 2}, {100000, 2}})
        EXPECT_EQ(port()->getLvByTime(seconds), level) << seconds;

    const Listener listener({PortActController::dataInit, PortActController::timeExchange});
    port()->startGetExchangeData(0);
    reply("online.info", R"({"onlineReward": {"use": 0, "online": 1700},
        "xml": {"rewardID2": [{"type": 0, "value": 5}], "rewardID3": [], "castleLV": 6}})");
    // Only the box with a reward in its list is kept; the empty rewardID3 and the entry castleLV
    // add nothing.
    EXPECT_EQ(port()->m_timeRewards.size(), 1u);
    EXPECT_EQ(port()->getMaxRwdLv(), 1);
    // The time runs on from the reply's stamp: 1700 + 100 seconds reach the 1800 of the second
    // box.
    global()->setWorldTime(port()->m_onlineStamp + 100, 0);
    EXPECT_EQ(port()->getMaxRwdLv(), 2);
    global()->nextDayTime = port()->m_onlineStamp + 3600;
    EXPECT_FALSE(port()->isNewDay());

    // The level is 2, so box 3 sends nothing and the one request found below is that for box 2.
    port()->startExchange(3);
    port()->startExchange(2);
    // Though it refuses the box, this reply's times are taken over: with 700 seconds online the
    // level drops from 2 to 1.
    reply("online.reward", R"({"errorCode": "E100000", "online": 700, "use": 60})");
    ASSERT_EQ(server.sent("online.reward").size(), 1u);
    EXPECT_EQ(server.sent("online.reward")[0]["online"], "30");
    EXPECT_EQ(server.sent("online.reward")[0]["time"], "1800");
    EXPECT_EQ(port()->getMaxRwdLv(), 1);

    port()->startExchange(1);
    reply("online.reward", R"({"onlineReward": {"use": 660, "online": 700},
        "reward": [{"type": 7, "value": {"itemId": 200201, "count": 2}}]})");
    EXPECT_EQ(item(speedUp).getCNT(), 2);
    EXPECT_EQ(port()->m_use, 660);
    // Three replies, three notices: the refused box is told as well, the one never sent is not.
    EXPECT_THAT(listener.heard, ElementsAre("1", "-", "-"));
}

TEST_F(Port, OnlyAGrantedSignInCountsAndEveryEndIsTold)
{
    const Listener badge({AllianceManager::helpNumChange});
    port()->startGetDailyRwdData();
    reply("signIn.info", R"({"currentDay": 1, "loginReward": [{"day": 1}, {"day": 2, "vipReward": [{}]}]})");
    EXPECT_THAT(badge.heard, IsEmpty());
    EXPECT_EQ(port()->m_dailyRewards.at(2).vipReward->count(), 1);
    const Listener normal({PortActController::loginRewardTaken});
    const Listener vip({PortActController::vipLoginRewardTaken});

    port()->startGetCheckInRwd(false, 0, 0, 0);
    // A refusal leaves the sign-in open, even though the reply names a day.
    reply("signIn.reward", R"({"errorCode": "E100000", "day": 2})");
    EXPECT_EQ(port()->m_isValid, 0);
    port()->startGetCheckInRwd(false, 0, 0, 0);
    reply("signIn.reward", R"({"day": 9, "reward": [{"type": 7, "value": {"itemId": 200201, "count": 4}}]})");
    EXPECT_THAT(normal.heard, ElementsAre("1", "2"));
    EXPECT_THAT(badge.heard, SizeIs(2)) << "the alliance's button counts a sign-in that is left";
    EXPECT_EQ(item(speedUp).getCNT(), 4);
    EXPECT_THAT(shownTexts(), Contains("+ 4"));
    EXPECT_TRUE(port()->isLastDayFirstIn());

    port()->startGetCheckInRwd(true, 0, 0, 0);
    // Giving up without an answer is told too, but does not count as taken.
    giveUp();
    EXPECT_THAT(vip.heard, ElementsAre("2"));
    EXPECT_EQ(port()->m_isVipValid, 0);
}

TEST_F(Port, ANewPlayersSignInPopsUpUntilItIsTaken)
{
    global()->testSwitches["guide_3"] = 1;
    // The first two blocks each differ from the last in one point, the day 7 instead of 6 or the
    // missing reward list, and either is enough to keep the window away.
    const std::pair<const char*, bool> cases[] = {
        {R"({"day": 7, "rewardInfo": [{"day": 1, "reward": []}]})", false},
        {R"({"day": 6, "rewardInfo": [{"day": 1}]})", false},
        {R"({"day": 6, "rewardInfo": [{"day": 1, "reward": []}]})", true}};
    for (const auto& [block, pops] : cases)
    {
        port()->initNewPlayerDailyRwdData(serverData(block));
        EXPECT_EQ(port()->canPopNewRDView(), pops) << block;
    }
    port()->startGetNewPlayerRD("3100100");
    reply("fresh.signIn", R"({"signIn": {"day": 6, "signIn": 1}})");
    EXPECT_EQ(server.sent("fresh.signIn").at(0)["guideStep"], "3100100");
    EXPECT_FALSE(port()->canPopNewRDView());
}

TEST_F(Port, ACargoShowsItsGainAndPlansTheNextNotice)
{
    port()->m_cargoOpen = true;
    // The reply gives the new total, not the gain: with 3 owned, a count of 8 shows as + 5.
    item(wood).setCNT(3);
    const std::string goods = R"("reward": {"goods": [{"itemId": 200301, "count": 8, "uuid": "w"}]})";
    const Listener listener({PortActController::cargoRewardEnd});
    port()->startTimeRwd();
    // The refusal carries goods and a time as well, and none of it may be used: the wood stays at
    // 3, the cargo stays claimable and no notice is planned.
    reply("cargo.reward",
          json(R"({"errorCode": "E100000", "cargo": {"rewardTime": ?}, ...})", in(-5), goods));
    EXPECT_EQ(item(wood).getCNT(), 3);
    EXPECT_TRUE(port()->isCanRwd());
    EXPECT_THAT(asked("pushNotification"), IsEmpty());

    port()->startTimeRwd();
    reply("cargo.reward", json(R"({"cargo": {"rewardTime": ?}, ...})", in(600), goods));
    EXPECT_THAT(flying(), ElementsAre("+ 5 at 320,292"));
    EXPECT_EQ(item(wood).getCNT(), 8);
    EXPECT_FALSE(port()->isCanRwd());
    // A second may have begun since the reply was written, so 599 is as good as 600.
    EXPECT_THAT(asked("pushNotification"),
                ElementsAre(testing::MatchesRegex(R"(89757\|(599|600)\|.+\|0\|16)")));
    EXPECT_EQ(listener.heard.size(), 2u);
}

TEST_F(Port, RewardsFlyInARowAndLeaveNothingBehind)
{
    item(speedUp).setCNT(3);
    const std::string owned = R"({"type": 7, "value": {"itemId": 200201, "count": 3}})";
    // The first entry flies with its rewardAdd of 2, not its count. The last shows 8 - 3 = 5
    // because 3 are owned. The 100 of type 5 do not fly, which leaves three labels, 160 apart
    // around 320.
    const std::string mixed = R"({"type": 7, "value": {"itemId": 200301, "count": 8, "rewardAdd": 2}},
        {"type": 5, "value": 100}, {"type": 10, "value": 40}, {"type": 7, "value": {"itemId": 200201, "count": 8}})";
    const struct
    {
        const char* name;
        std::string rewards;
        bool battle;
        std::vector<std::string> shown;
    } cases[] = {
        {"row", mixed, false, {"+ 2 at 160,221", "+ 40 at 320,221", "+ 5 at 480,221"}},
        {"battle", mixed, true, {"+ 2 at 160,221", "+ 40 at 320,221", "+ 8 at 480,221"}},
        {"cut", json(R"({"type": 11, "value": 1}, ..., {"type": 11})", owned), false, {"+ 1 at 160,221"}},
        {"no gain", owned, false, {}},
        {"gold", R"({"type": 5, "value": 100})", false, {}},
    };
    for (const auto& [name, rewards, battle, shown] : cases)
    {
        port()->flyReward(listOf(rewards), true, battle);
        pass(1s);
        EXPECT_EQ(flying(), shown) << name;
        // The layer behind the labels appears only if there is a gain to show.
        EXPECT_EQ(findIn<CCModelLayerColor>(stage()) != nullptr, !shown.empty()) << name;
        if (shown.size() > 1)
            picture(std::string("FlyOut-") + name);
        // Together with the second above, a battle's row has 3.4 seconds to vanish and the others
        // 2.4. The popup layer must be empty then, or the next case would find old labels.
        pass(battle ? 2400ms : 1400ms);
        EXPECT_EQ(stage()->getChildrenCount(), 0) << name;
    }
}

TEST_F(Festival, ItsPhasesFollowTheCalendar)
{
    // Without any times the state is 7, the same as after the last of them.
    EXPECT_EQ(festival()->checkActState(), 7);
    ValueDict* windows = ValueDict::create();
    int seconds = 0;
    for (const char* name : {"entireStartPreviewTime", "checkInStartTime", "snowBallStartPreviewTime",
                             "snowBallStartTime", "entireEndPreviewTime", "checkInEndTime"})
        windows->set(name, in(seconds += 100));
    festival()->endGetActTime(windows);
    for (int phase = 1; phase <= 7; ++phase)
    {
        // Phase 1 is tested before the first time and each later one at the very second it begins,
        // for example phase 3 at 200.
        global()->setWorldTime(noon() + (phase - 1) * 100L, zone / 3600);
        EXPECT_EQ(festival()->checkActState(), phase);
    }
}

TEST_F(Festival, RepliesAndPushesFillItsTables)
{
    const Listener listener({ChristmasActController::loginRewardTaken, ChristmasActController::snowEnd,
                             ChristmasActController::dataInit});
    festival()->endGetExchangeData(
        serverData(
            R"({"sock": {"level": 2, "rewards": [{"level": 1, "needNum": 5}, {"level": 1, "needNum": 6}]}})"),
        0);
    festival()->endExchange(serverData(R"({"errorCode": "E100000", "level": 3})"));
    // Two entries share level 1, and the later one replaces the earlier.
    EXPECT_EQ(festival()->m_socks.at(1).needNum, 6);
    EXPECT_EQ(festival()->m_sockLevel, 2);
    push("push.sock.new", R"({"msg": "a"})");
    push("push.sock.new", R"({"msg": "b"})");
    EXPECT_EQ(festival()->m_history, "|a|b");

    // A day past the end is told as 14, as the notices below show.
    festival()->endGetLogin14RD(serverData(R"({"day": 20})"));
    festival()->startGetSnowActData(1);
    festival()->endGetSnowActData(serverData(R"({"remainGold": 7.9, "expArr": [5, 4, 3, 2]})"));
    // An empty reply must keep the table and the gold of the one before.
    festival()->endGetSnowActData(serverData("{}"));
    // The list arrives from the highest value down; it is turned round and gets a 0 in front. The
    // gold is cut from 7.9 to 7.
    EXPECT_THAT(festival()->m_levelExp, ElementsAre(0, 2, 3, 4, 5));
    EXPECT_EQ(global()->playerInfo.gold, 7);
    EXPECT_THAT(listener.heard, ElementsAre("14", "-", "2", "-"));
}

TEST_F(PortOfTheLocalServer, TheLogInFillsTheEventsAndACargoIsKept)
{
    ActivityController* events = ActivityController::getInstance();
    EXPECT_TRUE(events->isHasAct("57001"));
    EXPECT_EQ(events->m_currentEvent.getRankReward()->count(), 5);
    EXPECT_THAT(events->m_newTrialGolds, ElementsAre(50, 100, 200));

    const auto owned = [] { return ToolController::getInstance()->getToolInfoById(wood).getCNT(); };
    const int before = owned();
    // After one minute the claim is too early and brings nothing; the further 20 minutes make it
    // good for 2.
    for (const auto& [waited, gained] : {std::pair{1min, 0}, {20min, 2}})
    {
        wait(waited);
        PortActController::getInstance()->startTimeRwd();
        pass(3s);
        EXPECT_EQ(owned(), before + gained);
    }
    logInAgain();
    // The login loads the player anew, so this shows that the server has kept the goods and not
    // just the client.
    EXPECT_EQ(owned(), before + 2);
    EXPECT_EQ(PortActController::getInstance()->m_cargoInfo, "goods,200201,2");
    EXPECT_FALSE(PortActController::getInstance()->isCanRwd());
}

TEST_F(PortOfTheLocalServer, ABoxSurvivesMishaps)
{
    survivesMishaps(
        "online.reward",
        [this]
        {
            // Closing what is open first lets this step be repeated from any state that a mishap
            // leaves.
            closeAll();
            auto* panel = openPanel<PortActView>(0, 0);
            pass(2s);
            tap(findIn<TimeExchangeCell>(panel), "m_rwdBtn");
        },
        [this]
        {
            wait(20min);
            pass(4s); // a job that is over by now is none of the box's doing
        });
}
