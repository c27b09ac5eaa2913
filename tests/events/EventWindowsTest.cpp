/*
 * Checks the windows of the events by what they show and by what touches do in them. One fixture
 * walks from the city to the event hall and on to a window, while a simulated server answers and
 * keeps the player's goods, so that gold and items can be compared before and after. The other
 * feeds events and replies by hand, which allows odd lists, refusals and events about to end. The
 * last part repeats the latter on a tablet. Movements and replies take time, so nearly every touch
 * is followed by a pause before anything is expected.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "engine/base/WeakNode.h"
#include "engine/control/ScrollView.h"
#include "kit/OnTablet.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "tests/events/OpenCity.h"
#include "tests/events/WithEvents.h"
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"
#include "view/popup/alliance/AllianceActBossView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/events/ActExcConfirmView.h"
#include "view/popup/events/ActivityBeginView.h"
#include "view/popup/events/ActivityExcNewCell.h"
#include "view/popup/events/ActivityExcNewView.h"
#include "view/popup/events/ActivityHistoryView.h"
#include "view/popup/events/ActivityListAdView.h"
#include "view/popup/events/ActivityListCell.h"
#include "view/popup/events/ActivityListView.h"
#include "view/popup/events/ActivityPopupView.h"
#include "view/popup/events/ActivityRewardView.h"
#include "view/popup/events/ActivityTipView.h"
#include "view/popup/events/ActivityView.h"
#include "view/popup/events/AllianceActivityView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/StoreView.h"
#include "view/shapes/ListView.h"

#include <typeindex>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

namespace
{
/** He goes to the city's event hall, with his fingers. */
class EventHall : public OpenCity
{
protected:
    static ActivityController* events() { return ActivityController::getInstance(); }
    static int gold() { return GlobalData::shared()->playerInfo.gold; }
    static int owned(int item) { return ToolController::getInstance()->getToolInfoById(item).getCNT(); }

    ActivityListView* enter()
    {
        touchSpecial(SpeBuild::eventHall);
        return top<ActivityListView>();
    }
    /** Scrolls the row into view and touches it. */
    void choose(ActivityListView* list, const std::string& eventId)
    {
        auto* rows = findAll<ListView>(node(list, "m_infoList")).at(0);
        const ValueArray* all = events()->m_eventList;
        // An event that isn't in the list would give -1 and a wrong offset. The assertion needs a
        // method that returns nothing, which is why openEvent fetches the window in a step of its
        // own.
        const int index = all->indexOf(events()->getActObj(eventId));
        ASSERT_GE(index, 0) << eventId;
        const float lowest = rows->minContainerOffset().y;
        // The lowest offset shows the top of the list, and 0 its foot. Each row is 170 high, so
        // with a lowest offset of -500 the third row needs -160, and the fifth would need 180 and
        // is held at 0.
        rows->setContentOffset({0, std::min(lowest + static_cast<float>(index) * 170, 0.f)});
        pass(100ms);
        touch(findAll<EventRow>(rows->cellAtIndex(index)).at(0));
        pass(1s);
    }
    template <class Window>
    Window* openEvent(const std::string& eventId)
    {
        choose(enter(), eventId);
        return top<Window>();
    }
    ActivityExcNewView* openMarket()
    {
        // The market is reached through the window of its event, as a player would reach it.
        tap(openEvent<ActivityView>("57004"), "m_rwdBtn");
        return top<ActivityExcNewView>();
    }
    static ActivityExcNewCell* level(Node* market, int number)
    {
        // Levels are counted from 1 and the cells from 0, in the order in which they are found in
        // the window.
        return findDownwards<ActivityExcNewCell>(market).at(static_cast<size_t>(number - 1));
    }
    bool canRefresh(ActivityExcNewView* market) { return isEnabled(market, "m_refreshBtn"); }
};

/** The test plays the server. */
class EventWindows : public WithEvents
{
protected:
    static void listEvents(const std::string& list) { events()->paraseEventObj(listOf(list)); }
    static std::string event(int id, int start, int end, const std::string& more = "")
    {
        return json(R"({"id": ?, "startTime": ?, "endTime": ?, ...})", id, in(start), in(end), more);
    }
    static void scoreEventEnds(int seconds)
    {
        // This sets the score event itself; its row in the list is a separate matter that
        // listEvents sees to. The phases are kept one higher than sent, so the windows show phase
        // 2 of 4.
        events()->m_currentEvent.parse(serverData(json(R"({"beginTime": ?, "endTime": ?, "curPhase": 1,
                       "maxPhase": 3, "rankReward": [{"reward": [{"type": 5, "value": 9}]}],
                       "totalRankReward": []})",
                                                       in(-9), in(seconds))));
    }
};
} // namespace

TEST_F(EventHall, EachKindOfEventOpensItsWindowFromTheList)
{
    const std::pair<const char*, std::type_index> kinds[] = {
        {"57000", typeid(ActivityBeginView)},        // the score event
        {"57004", typeid(ActivityView)},             // one with an exchange
        {"57002", typeid(ActivityTipView)},          // one to come
        {"57001", typeid(ActivityTipView)},          // one that has ended
        {"57007", typeid(AllianceActivityView)},     // the monsters' siege
        {"57003", typeid(AllianceActBossView)},      // the alliance's boss
        {"57006", typeid(CrossServiceActivityView)}, // the war between servers
    };
    for (const auto& [event, window] : kinds)
    {
        ActivityListView* list = enter();
        // The names are compared as pointers, which is enough to single out the first turn, so the
        // list is pictured once.
        if (event == kinds[0].first)
            picture("EventList");
        choose(list, event);
        const PopupBaseView* opened = top();
        // The type is read from the object behind the pointer, which therefore must not be null.
        ASSERT_TRUE(opened) << event;
        EXPECT_EQ(std::type_index(typeid(*opened)), window) << event;
        picture(std::string("Event") + event);
        closeAll(500ms);
    }
}

TEST_F(EventHall, WhatPromisesThreeRewardsAndMoreBringsMore)
{
    for (const char* event : {"57001", "57002"})
        EXPECT_GT(events()->getActObj(event)->getReward()->count(), 3) << event;
}

TEST_F(EventHall, ListsGoWithAllTheirRowsWhenTheyAreClosed)
{
    // A weak reference doesn't keep the row alive, so it turns empty if the window let go of its
    // rows, and stays filled if something still holds them.
    const WeakNode event = findDownwards<EventRow>(enter()).at(0);
    closeAll(500ms);
    EXPECT_FALSE(event.get());

    const WeakNode offer = level(openMarket(), 1);
    closeAll(500ms);
    EXPECT_FALSE(offer.get());
}

TEST_F(EventHall, TheScoreEventShowsTheStandingAndLeadsToRewardsAndHistories)
{
    // The first phase has ended, and the second is well under way.
    const auto earn = [](int points)
    { Server::changesPlayer(json(R"({"scoreAct": {"score": ?}})", points)); };
    // The points of the first phase must not show up later: the window is expected to say 500 and
    // not 1600.
    earn(1100); // and some for the soldiers who are in training
    wait(1h);
    pass(1s);
    earn(500);
    auto* window = openEvent<ActivityBeginView>("57000");
    EXPECT_THAT(::shownTexts(window), HasSubstr("Phase 2 of 5: Trial of the realms"));
    EXPECT_THAT(::shownTexts(window), HasSubstr("Score|500"));
    EXPECT_FLOAT_EQ(node(window, "m_process")->getScaleX(), 0.49f);

    // The ranks lie farther down; a finger that scrolls presses nothing.
    tap(window, "m_tab2");
    picture("ScoreRanks");
    // The place is noted while the button is in view. After the push has put the content back to
    // its top, another tap on the tab brings the button to this same place.
    const Point button = middleOf(node(window, "m_btnRankReward"));
    earn(510);
    // The push makes the open window renew itself. It shows the new score and returns to the top,
    // but the tab must still be marked as chosen.
    Server::tell(R"({"do": "push", "cmd": "push.score.update", "params": {"scoreAct": {}}})");
    pass(1s);
    EXPECT_THAT(::shownTexts(window), HasSubstr("Score|510"));
    ScrollView* content = findAll<ScrollView>(node(window, "m_funList")).at(0);
    EXPECT_FLOAT_EQ(content->getContentOffset().y, content->minContainerOffset().y) << "its top";
    EXPECT_FALSE(node(window, "m_tab2Unselect")->isVisible()) << "the tab stays chosen";
    tap(window, "m_tab2");
    // The drag starts on the button and moves 40 up, which scrolls. The touch that follows meets a
    // moving list and stops it. Neither may open the rewards, so the window is still on top.
    drag(button, button + Point(0, 40));
    touch(node(window, "m_btnRankReward")); // nor does one that stops the list
    pass(1s);
    EXPECT_EQ(top(), window);
    tap(window, "m_tab2");
    tap(window, "m_btnRankReward");
    EXPECT_THAT(::shownTexts(top<ActivityRewardView>()), HasSubstr("Rank 2"));
    picture("RankRewards");
    tap(top<ActivityRewardView>(), "m_closeBtn");

    tap(window, "m_tab3");
    picture("ScoreTotalRanks");
    const Point foot = middleOf(node(window, "m_funList"));
    // A drag of 500 upwards brings the foot of the page, with the button for the records, into
    // view.
    drag(foot, foot + Point(0, 500));
    pass(1s);
    picture("ScoreFoot");
    tap(window, "m_btnRecord");
    auto* history = top<ActivityHistoryView>();
    picture("OwnScores");
    EXPECT_THAT(::shownTexts(history),
                HasSubstr("Phase 1|1|(OAK)Godwin|2|(OAK)Rowena|3|Ysolde|5|(OAK)Aldric"));
    tap(history, "m_btnHistory");
    picture("EarlierEvents");
    EXPECT_THAT(::shownTexts(top<ActivityHistoryView>()), HasSubstr("(OAK)Rowena"));
    touch({20, 20}); // beside them
    pass(500ms);
    EXPECT_EQ(top(), history);

    const char* const best[] = {"(OAK)Oakenhold", "(OAK)Rowena", "(OAK)Rowena#1", "Kingdom 1"};
    // The four kinds that follow siegeAlliances are opened in turn, and each must show its own
    // leader: two alliances' or players' names, one with its server's number, and a kingdom.
    for (int i = 0; i < 4; ++i)
    {
        PopupViewController::getInstance()->addPopupView(
            ActivityHistoryView::create(ActivityHistoryView::siegeAlliances + i));
        pass(1s);
        EXPECT_THAT(::shownTexts(top<ActivityHistoryView>()), HasSubstr(best[i]));
    }
}

TEST_F(EventHall, ALostOrRefusedStandingFreesTheScreen)
{
    survivesMishaps("score.info",
                    [this]
                    {
                        PopupViewController::getInstance()->addPopupView(ActivityBeginView::create());
                        closeAll(); // an open one would ask again
                    });
}

TEST_F(EventHall, GoodsAreTradedForTheOfferAndTheNextOneComes)
{
    ActivityExcNewView* market = openMarket();
    picture("Market");
    const int before = owned(200202);
    const int tokens = owned(200201);
    tap(level(market, 1), "m_exchangeBtn");
    picture("MarketQuestion");
    tap(top<ActExcConfirmView>(), "m_confBtn");
    // The first level costs two tokens for one piece. Both numbers are compared with those from
    // before, so the test doesn't depend on what the player starts with.
    EXPECT_EQ(owned(200202), before + 1);
    EXPECT_EQ(owned(200201), tokens - 2);
    // While the old offer makes way for the next, a refresh is barred; six seconds are enough for
    // the change to end.
    EXPECT_FALSE(canRefresh(market));
    pass(6s);
    EXPECT_TRUE(canRefresh(market));
    EXPECT_EQ(events()->m_exchangeLevels.at("57004").at(1).multiple, 3);
    EXPECT_THAT(::shownTexts(node(market, "m_labelMainNode")), HasSubstr("x" + std::to_string(tokens - 2)));

    // The head unfolds what is said of the reward, and any tap folds it up.
    tap(level(market, 2), "m_iconBg");
    picture("MarketUnfolded");
    // The unfolded cell is 300 high and the folded one 143. The second tap goes to another level,
    // to show that the fold doesn't need a tap on its own cell.
    EXPECT_EQ(level(market, 2)->getContentSize().height, 300);
    tap(level(market, 1), "m_touchNode");
    EXPECT_EQ(level(market, 2)->getContentSize().height, 143);

    tap(market, "m_buyBtn");
    EXPECT_TRUE(top<StoreView>());
    // The return button closes the store and the market beneath it together.
    tap(UIComponent::getInstance(), "m_popupReturnBtn");
    EXPECT_EQ(popups(), 0);
}

TEST_F(EventHall, TwoRefreshesAreFreeAndARefusedOneGivesItsGoldBack)
{
    ActivityExcNewView* market = openMarket();
    const int before = gold();
    for (int i = 0; i < 2; ++i)
    {
        EXPECT_THAT(::shownTexts(market), HasSubstr("Refresh|0|"));
        tap(market, "m_refreshBtn");
        EXPECT_FALSE(canRefresh(market));
        // The picture is taken in the middle of the change; with the four seconds after it, the
        // same six have passed as elsewhere.
        pass(2s);
        picture("MarketRefresh");
        pass(4s);
        EXPECT_TRUE(canRefresh(market));
    }
    EXPECT_EQ(gold(), before);

    // The free refreshes are used up, so this one asks first and then costs 50.
    tap(market, "m_refreshBtn");
    sayYes();
    pass(6s);
    EXPECT_EQ(gold(), before - 50);

    // The held reply makes the moment between request and answer visible. The gold is taken at
    // once, so 100 are gone in all, and the refusal gives back the last 50 but not the first.
    server.holds("act.ex.flush");
    tap(market, "m_refreshBtn"); // no further question
    EXPECT_EQ(gold(), before - 100);
    server.replies("act.ex.flush", R"({"errorCode": "E100000"})");
    pass(1s);
    EXPECT_EQ(gold(), before - 50);
    EXPECT_TRUE(canRefresh(market));
}

TEST_F(EventHall, NoOfferIsTradedWhileOthersAreOnTheirWay)
{
    ActivityExcNewView* market = openMarket();
    // With the reply held, the new offers are on their way for as long as the test likes, and a
    // tap on an old one must open no question.
    server.holds("act.ex.flush");
    tap(market, "m_refreshBtn");
    tap(level(market, 1), "m_exchangeBtn");
    EXPECT_TRUE(top<ActivityExcNewView>()) << "no question";

    server.releases("act.ex.flush");
    pass(6s);
    tap(level(market, 1), "m_exchangeBtn");
    EXPECT_TRUE(top<ActExcConfirmView>());
}

TEST_F(EventHall, ARefreshThatMidnightHasMadeFreeTakesNoGold)
{
    ActivityExcNewView* market = openMarket();
    const int before = gold();
    // This uses up the two free refreshes, so that the next tap brings up the question about gold.
    for (int i = 0; i < 2; ++i)
    {
        tap(market, "m_refreshBtn");
        pass(6s);
    }
    tap(market, "m_refreshBtn");
    auto* question = top<YesNoDialog>();
    // Midnight passes while the question is still open. The price must be worked out when the
    // player agrees and not when he was asked, or he would pay for a refresh that is free again.
    wait(Seconds(GlobalData::shared()->nextDayTime - serverTime()));
    pass(2s);
    tap(question, "m_btnOk");
    pass(6s);
    EXPECT_EQ(gold(), before);
}

TEST_F(EventHall, AnAdvertisedEventLeadsToTheHall)
{
    PopupViewController::getInstance()->addPopupView(ActivityPopupView::create("57004"));
    pass(1s);
    picture("EventPopup");
    tap(top<ActivityPopupView>(), "m_jumpBtn");
    EXPECT_EQ(popups(), 0);
    pass(2s);
    // The hall's own origin is turned into a place on the screen. 320 is half the width of 640,
    // and within 200 of it the hall counts as in view.
    const Point hall = city()->getSpeBuildById(SpeBuild::eventHall)->convertToWorldSpace({});
    EXPECT_NEAR(hall.x, 320, 200);
    // An event that isn't in the list gives no window but null.
    EXPECT_FALSE(ActivityPopupView::create("4"));
}

TEST_F(EventWindows, AnEventThatEndsWhileItIsOpenClosesItsWindow)
{
    // Both the score event and its row in the list get the same end, 4 seconds from now.
    scoreEventEnds(4);
    listEvents(event(57000, -9, 4));
    PopupViewController::getInstance()->addPopupView(ActivityBeginView::create());
    reply("score.info", R"({"score": 0, "event": "", "reward": [{}]})");
    EXPECT_THAT(::shownTexts(top()), HasSubstr("There are no rewards for"));
    // The notification makes the open window ask again, hence two queries. The second is left
    // unanswered, and the window still has to close in time.
    post(ActivityBeginView::eventChanged);
    EXPECT_EQ(server.sent("score.info").size(), 2u);
    pass(5s);
    EXPECT_EQ(popups(), 0);
    PopupViewController::getInstance()->addPopupView(ActivityBeginView::create());
    pass(100ms);
    EXPECT_EQ(popups(), 0) << "it can't be opened any more";
}

TEST_F(EventWindows, OnlyTheScoreEventsRowShowsItsPhase)
{
    scoreEventEnds(900);
    listEvents(event(57000, -9, 900) + "," + event(57001, -9, 900));
    auto* view = openPanel<ActivityListView>();
    reply("score.info", R"({"name": "5700001"})");
    const auto rows = findDownwards<EventRow>(view);
    ASSERT_EQ(rows.size(), 2u);
    // Both events run, but the phase belongs to the score event, so the other row shows its own
    // description instead.
    EXPECT_THAT(::shownTexts(rows[0]), HasSubstr("Phase 2 of 4"));
    EXPECT_THAT(::shownTexts(rows[1]), HasSubstr("Each day has its prize."));
}

TEST_F(EventWindows, AListWithoutEventsOrWithUnknownOnesDoesNoHarm)
{
    madeUp({"99"});
    // The second list holds an event with an unknown id, one without any and a bare number; like
    // the empty list, it gives no row and a single page mark.
    for (const char* list : {"", R"({"id": 99}, {}, 4)"})
    {
        listEvents(list);
        auto* view = openPanel<ActivityListView>();
        reply("score.info", "{}");
        EXPECT_THAT(findAll<EventRow>(view), IsEmpty());
        EXPECT_THAT(spritesShownIn(view, "Recharge_fanye2.png"), SizeIs(1));
        drag({500, 700}, {100, 700});
        // Eleven seconds are longer than the ten after which the banners turn, so the turn also
        // happens with nothing to turn to.
        pass(11s);
        closeAll();
    }
}

TEST_F(EventWindows, BannersFollowTheFingerAndTurnByThemselves)
{
    listEvents(event(57002, 50, 900) + "," + event(57001, 60, 900) + "," +
               event(57004, 70, 900, R"("exchange": "2")"));
    auto* view = openPanel<ActivityListView>();
    reply("score.info", "{}");
    auto* pages = findAll<ListView>(node(view, "m_listNode")).at(0);
    const Point middle = middleOf(node(view, "m_listNode"));
    // A banner is 640 wide, so an offset of -1280 is page 2. Rounding hides small remainders of
    // the movement.
    const auto page = [&] { return std::lround(-pages->getContentOffset().x / 640); };
    // A swipe to the left leads on: 20 are too few and 22 are enough. Even 300 move by one page,
    // and on the last page they change nothing. To the right, 15 are too few and 60 lead back from
    // 2 to 1.
    const std::pair<float, long> swipes[] = {{-20, 0}, {-22, 1}, {-300, 2}, {-300, 2}, {15, 2}, {60, 1}};
    for (const auto& [way, expected] : swipes)
    {
        drag(middle, middle + Point(way, 0));
        pass(500ms);
        EXPECT_EQ(page(), expected) << way;
    }
    pass(10s);
    EXPECT_EQ(page(), 2);
    picture("BannerOfMarket");
    pass(20s);
    EXPECT_EQ(page(), 0);
    touch(middle);
    pass(500ms);
    // Page 0 is event 57002, which is still to come and so opens the tip.
    EXPECT_TRUE(top<ActivityTipView>());
}

TEST_F(EventWindows, EachHistoryReadsItsListAndBearsAnEmptyOne)
{
    const std::string entry = R"([{"rank": 7, "abbr": "ABC", "name": "Lord", "serverId": 12}])";
    // The texts are compared whole, so each case also shows what is left out. In the first, the
    // rounds are put in order and round 0 and the bare 3 are dropped. In the third, 86400000000
    // milliseconds are 1000 days after the start of 1970, which is 1972-09-27. Kind 4 names the
    // player's server, and kind 5 doesn't.
    const struct
    {
        int kind;
        const char* command;
        std::string list;
        std::string shown;
    } cases[] = {
        {0, "score.history", json(R"([{"round": 0}, {"round": 5, "rankList": ...}, {"round": 4}, 3])", entry),
         "Phase 4|Phase 5|7|(ABC)Lord#12|Earlier events"},
        {0, "score.history", "[]", "Earlier events"},
        {1, "score.top.history", R"([{"time": 86400000000, "rankList": [{"rank": 1, "name": "Lord"}]}])",
         "The best|1972-09-27|Lord"},
        {1, "score.top.history", "[]", "Nobody has scored yet."},
        {4, "ckf.get.top.info", json(R"([{"roundList": ...}])", entry), "7|(ABC)Lord#12"},
        {5, "ckf.get.top.info", json(R"([{"round": 2, "roundList": ...}])", entry), "Phase 2|7|(ABC)Lord"},
        {5, "ckf.get.top.info", "[]", ""},
    };
    for (const auto& one : cases)
    {
        auto* view = open<ActivityHistoryView>(one.kind);
        reply(one.command, json(R"({"list": ...})", one.list));
        EXPECT_THAT(::shownTexts(node(view, "m_infoList")) + ::shownTexts(node(view, "m_tip")), one.shown)
            << one.kind;
        // The loading sign must be gone after an empty list as well, or the window would seem to
        // wait on.
        EXPECT_THAT(spritesShownIn(view, "loading_1.png"), IsEmpty());
        closeAll();
    }
}

TEST_F(EventWindows, RewardsAreListedByRankOrByRange)
{
    const CCSafeObject<ValueArray> ranges =
        listOf(R"({"min": 1, "max": 1, "reward": [{"type": 5, "value": 1500}]},
        {"min": 2, "max": 3}, {"min": 4, "max": 10, "reward": [{"type": 5, "value": 9}, {"type": 17, "value": 1}]})");
    madeUp({"1"});
    // With 5 the entries are named by their min and max: equal bounds give a single rank, and 4
    // and 10 give "4~10". With 0, further below, the same entries are counted by their place, so
    // the third is rank 3 although its min is 4.
    const std::string byRange = ::shownTexts(node(open<ActivityRewardView>(ranges, 5), "m_infoList"));
    EXPECT_THAT(byRange, HasSubstr("X1,500"));
    EXPECT_THAT(byRange, HasSubstr("Rank 1"));
    EXPECT_THAT(byRange, HasSubstr("Rank 4~10"));
    closeAll();
    const std::string byRank = ::shownTexts(node(open<ActivityRewardView>(ranges, 0), "m_infoList"));
    EXPECT_THAT(byRank, HasSubstr("Rank 3"));
    EXPECT_THAT(byRank, Not(HasSubstr("~")));
}

using EventsOnTablet = OnTablet<EventWindows>;

TEST_F(EventsOnTablet, ThePagesAreAsWideAsTheBanners)
{
    scoreEventEnds(900);
    listEvents(event(57002, 50, 900) + "," + event(57007, -5, 900) + "," +
               event(57004, -5, 900, R"("exchange": "2")"));
    auto* view = openPanel<ActivityListView>();
    reply("score.info", "{}");
    auto* pages = findAll<ListView>(node(view, "m_listNode")).at(0);
    pass(11s);
    // After 11 seconds the banners have turned once, so the offset is one page to the left. It has
    // to equal the tablet's banner width of 1156 and not the phone's 640.
    EXPECT_EQ(pages->getContentOffset().x, -1156);
    picture("TabletList");
    open<ActivityBeginView>();
    reply("score.info", R"({"score": 5, "event": "5710001", "reward": [{}, {}, {}]})");
    picture("TabletScore");
    open<ActivityView>(events()->getActObj("57004"));
    open<ActivityExcNewView>(events()->getActObj("57004"));
    open<ActivityTipView>(events()->getActObj("57002"));
    open<ActivityHistoryView>(1);
    reply("score.top.history", R"({"list": [{"time": 1, "rankList": [{"rank": 1, "name": "Lord"}]}]})");
    open<ActivityRewardView>(events()->m_currentEvent.getRankReward(), 0);
    open<ActivityPopupView>("57004");
}
