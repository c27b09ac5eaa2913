/*
 * Plays through the alliance's dragon battle from its popups: applying for a time, choosing
 * fighters, and reading the ladder, the rewards and the score board. The DragonBattleLife tests
 * let a local server answer, so an application made in one popup shows in the next ones. In the
 * DragonBattle tests replies are handed in with reply(), usually after the panel has opened or a
 * row was tapped, so late, refused and repeated answers can be tried. The state kept in the
 * ActivityController singleton outlives a panel, so tests set the fields they depend on before
 * they open or tap.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "alliance/Ally.h"
#include "controller/ActivityController.h"
#include "engine/control/ScrollView.h"
#include "engine/files/JsonItem.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/dragonBattle/AgainstInfoView.h"
#include "view/popup/dragonBattle/DragonBattleJoinView.h"
#include "view/popup/dragonBattle/DragonBattleRewardView.h"
#include "view/popup/dragonBattle/DragonBattleWarListView.h"
#include "view/popup/dragonBattle/DragonHistoryView.h"
#include "view/popup/dragonBattle/DragonManageView.h"
#include "view/popup/dragonBattle/DragonStatisticsView.h"

namespace
{
/** The local server's player, who may apply for his alliance. */
class DragonBattleLife : public Player
{
protected:
    // Leaves one popup and lets a second pass, so that the popup beneath is on top before the next
    // top<>() looks for it.
    void goBack()
    {
        PopupViewController::getInstance()->goBackPopupView();
        pass(1s);
    }
    /** The buttons that show, by their texts. */
    std::string buttons(Node* view) { return shownTexts(node(view, "m_bottomNode")); }
};

/** The test plays the server. */
class DragonBattle : public Ally
{
protected:
    // Looks the rows up anew at each call, since an earlier tap may have rebuilt the table and
    // left old pointers stale. The index counts from 0 among the cells of type Row alone, so other
    // kinds of cells in between do not shift it. A failed ASSERT_LT leaves this helper, not the
    // calling test.
    template <class Row>
    void tapRow(Node* view, size_t index, const std::string& member)
    {
        const std::vector<Row*> rows = findDownwards<Row>(view);
        ASSERT_LT(index, rows.size());
        tap(rows[index], member, 100ms);
    }
};
} // namespace

TEST_F(DragonBattleLife, AnAllianceAppliesSendsFightersAndFollowsTheBattle)
{
    SpeBuild* tent = city()->getSpeBuildById(SpeBuild::dragonBattle);
    ASSERT_TRUE(tent);
    const Point corner = tent->getParent()->getPosition();
    // The city is moved to the tent first, so that the touch has the tent on the screen.
    city()->onMoveToPos(corner.x + 100, corner.y + 50, 6, 0, 0.7f, false);
    touch(tent);
    pass(2s);
    auto* entry = top<DragonBattleJoinView>();
    ASSERT_TRUE(entry);
    picture("DragonBattleJoinView-open");
    EXPECT_EQ(buttons(entry), "Apply|Details|Standings");
    EXPECT_TRUE(node(entry, "m_endNode")->isVisible());
    // Kept for two comparisons: two seconds later the text must be the same, so it is no running
    // countdown, and after the application it must differ.
    const std::string firstTime = shownTexts(node(entry, "m_startTime"));
    pass(2s);
    EXPECT_EQ(shownTexts(node(entry, "m_startTime")), firstTime);

    // The application
    tap(entry, "m_joinBtn");
    auto* times = top<DragonBattleWarListView>();
    ASSERT_TRUE(times);
    tap(findDownwards<DragonWarCell>(times).at(1), "m_clickNode");
    sayYes();
    picture("DragonBattleWarListView-played");
    // The cells are looked up again rather than kept, because the answer to the application may
    // have refilled the list.
    EXPECT_TRUE(node(findDownwards<DragonWarCell>(times).at(1), "m_signNode")->isVisible());
    EXPECT_FALSE(node(findDownwards<DragonWarCell>(times).at(0), "m_signNode")->isVisible());
    EXPECT_EQ(shownTexts(node(findDownwards<DragonWarCell>(times).at(1), "m_txt2")),
              "Alliances that have applied: 0")
        << "as the server has sent it";
    // Another time is tried while the one in row 1 is held. The first sayYes() confirms the
    // question, the refusal then comes up as a dialog of its own, and the second sayYes() closes
    // that one.
    tap(findDownwards<DragonWarCell>(times).at(2), "m_clickNode");
    sayYes();
    EXPECT_THAT(shownTexts(top<YesNoDialog>()), testing::HasSubstr("leave the battle first"));
    sayYes();

    // The fighters
    tap(times, "m_manageBtn");
    auto* fighters = top<DragonManageView>();
    ASSERT_TRUE(fighters);
    EXPECT_EQ(text(fighters, "m_txt1"), "Chosen: 0 of 5");
    // Row 0 is chosen, row 2 is chosen and then taken out by the same button, so one of the five
    // places stays filled.
    for (const int row : {0, 2, 2})
        tap(findDownwards<DragonMemberCell>(fighters).at(row), "m_battleBtn");
    EXPECT_EQ(text(fighters, "m_txt1"), "Chosen: 1 of 5");
    tap(findDownwards<DragonMemberCell>(fighters).at(1), "m_battleBtn");
    picture("DragonManageView-played");
    // Two steps back: from the fighters to the list of times, and from there to the entry.
    goBack();
    goBack();

    // The battle
    entry = top<DragonBattleJoinView>();
    ASSERT_TRUE(entry);
    EXPECT_EQ(buttons(entry), "Our opponent|Dragon fighters|Details|Standings");
    EXPECT_NE(shownTexts(node(entry, "m_startTime")), firstTime) << "it is told anew";
    picture("DragonBattleJoinView-applied");
    tap(entry, "m_infoBtn");
    auto* card = top<AgainstInfoView>();
    picture("AgainstInfoView");
    EXPECT_EQ(text(card, "m_allianceNameTxt"), "(NTH)Northern Lights");
    // A touch away from the card's buttons closes it; the next line needs the entry on top again.
    touch(Point(320, 1000));
    pass(1s);
    tap(top<DragonBattleJoinView>(), "m_historyBtn");
    auto* standings = top<DragonHistoryView>();
    picture("DragonHistoryView-played");
    tap(standings, "m_rewardBtn");
    EXPECT_TRUE(top<DragonBattleRewardView>());
    goBack();
    goBack();
    tap(top<DragonBattleJoinView>(), "m_helpBtn");
    // The button on the score board gives the battle up here: the entry comes back on top and
    // offers to apply once more.
    tap(top<DragonStatisticsView>(), "m_enterBtn");
    ASSERT_TRUE(top<DragonBattleJoinView>());
    pass(1s);
    EXPECT_EQ(buttons(top()), "Apply|Details|Standings") << "who has left may apply again";
}

TEST_F(DragonBattleLife, WhoGoesOnPlayingCanApplyAgainWhenTheTimesAreOver)
{
    // Asks the local server directly, without a popup, always about the time with index 2, and
    // returns the state from its reply.
    const auto ask = [](const std::string& command)
    {
        const JsonRoot answer = JsonItem::parse(askServer("dragon.battle." + command, R"({"index": 2})"));
        return JsonItem::asLong(JsonItem::getItem(JsonItem::getItem(answer, "reply"), "state"));
    };
    constexpr int open = 1;
    constexpr int applied = 2;
    ask("apply");
    EXPECT_EQ(ask("info"), applied);
    // Moves on hour by hour and asks before each step, stopping at the first state other than
    // applied. The bound of 24 hours makes a battle that does not end fail the last check instead
    // of hanging the test.
    for (int hour = 0; hour < 24 && ask("info") == applied; ++hour)
        wait(1h);
    EXPECT_EQ(ask("info"), open);
}

// The entry

TEST_F(DragonBattle, TheEntryOffersWhatTheStateAllows)
{
    // The deadline shows in state 1 alone. Applying needs state 1 with teamApplyState 0, and the
    // opponent shows for state 2 with teamApplyState 1; the other combinations keep the fighters
    // and the two standing buttons. The last reply carries no teamApplyState.
    const struct
    {
        const char* state;
        const char* buttons;
        bool hasDeadline;
    } cases[] = {
        {R"({"state": 1, "teamApplyState": 0})", "Apply|Details|Standings", true},
        {R"({"state": 1, "teamApplyState": 1})", "Dragon fighters|Details|Standings", true},
        {R"({"state": 2, "teamApplyState": 1})", "Our opponent|Dragon fighters|Details|Standings", false},
        {R"({"state": 2, "teamApplyState": 0})", "Dragon fighters|Details|Standings", false},
        {R"({"state": 0})", "Dragon fighters|Details|Standings", false},
    };
    ActivityController* battle = ActivityController::getInstance();
    // An hour ahead, so that a hidden deadline can come from the state alone and not from a time
    // that has run out.
    battle->m_applyEndTime = worldTime() + 3600;
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.state);
        // A fresh panel for each case, since an open one asks for its state once, as the next test
        // checks.
        auto* view = openPanel<DragonBattleJoinView>();
        reply("dragon.battle.info", each.state);
        EXPECT_EQ(shownTexts(node(view, "m_bottomNode")), each.buttons);
        EXPECT_EQ(node(view, "m_endNode")->isVisible(), each.hasDeadline);
    }
}

TEST_F(DragonBattle, TheEntryAsksOnceAndLooksAtItsDeadlineOnlyWhenItComesBack)
{
    ActivityController::getInstance()->m_applyEndTime = worldTime() + 5;
    auto* view = openPanel<DragonBattleJoinView>();
    reply("dragon.battle.info", R"({"state": 1, "teamApplyState": 0})");
    // The deadline of 5 seconds is 3 seconds past by now, yet it still shows: the panel does not
    // watch the clock while it is open.
    pass(8s);
    EXPECT_TRUE(node(view, "m_endNode")->isVisible());
    press(view, "onWarRankClick");
    pass(1s);
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    // It must be the same panel that was covered and uncovered, not a new one, or the count of one
    // question below would mean nothing.
    ASSERT_EQ(top(), view);
    EXPECT_FALSE(node(view, "m_endNode")->isVisible());
    EXPECT_THAT(server.sent("dragon.battle.info"), SizeIs(1));
}

TEST_F(DragonBattle, ARefusedEntryDoesNotWaitForEver)
{
    // The panel blocks the screen from its opening until an answer comes, so an error has to lift
    // the wait just as a good reply does.
    openPanel<DragonBattleJoinView>();
    EXPECT_TRUE(isWaiting());
    reply("dragon.battle.info", R"({"errorCode": "E100000"})");
    EXPECT_FALSE(isWaiting());
}

// The application

TEST_F(DragonBattle, AConfirmedRowAppliesForItsTimeAndABlankOneForTheFirst)
{
    auto* view = openPanel<DragonBattleWarListView>();
    // No list has been told yet, so the row has no room behind it and its application goes out
    // with index 0.
    tapRow<DragonWarCell>(view, 0, "m_clickNode");
    press(top(), "keyPressedBtnOk");
    pass(500ms);
    EXPECT_EQ(server.sent("dragon.battle.apply").at(0)["index"], "0");
    reply("dragon.battle.apply", R"({"state": 1})");
    reply("dragon.battle.apply.info",
          R"({"rooms": [{"index": 4, "beginTime": "00:00", "endtime": "01:00", "num": 3}]})");
    // The room brings clock times without a date, so the day in the row must have been worked out
    // from the server's time.
    const std::string today = CCCommonUtils::timeStampToYMD(serverTime());
    EXPECT_THAT(shownTexts(view), testing::HasSubstr(today));
    const Point row = middleOf(node(findIn<DragonWarCell>(view), "m_clickNode"));
    // Moving the finger 50 points along a row must not count as a tap. One popup is the list
    // itself; a question would make it two.
    drag(row, row + Point(0, 50));
    pass(1s);
    EXPECT_EQ(popups(), 1) << "a scroll";

    // Cleared so that the checks below see what the replies do. In the answer to an application
    // state 0 means it was accepted, while state 1 leaves the row unsigned and the flag at 0.
    ActivityController::getInstance()->m_teamApplyState = 0;
    for (const auto& [answer, isApplied] : {std::pair{R"({"state": 1})", false}, {R"({"state": 0})", true}})
    {
        tapRow<DragonWarCell>(view, 0, "m_clickNode");
        press(top(), "keyPressedBtnOk");
        pass(500ms);
        // The index is the room's own 4, not the row's 0. back() picks the newest request, as the
        // earlier ones stay recorded.
        EXPECT_EQ(server.sent("dragon.battle.apply").back()["index"], "4");
        reply("dragon.battle.apply", answer);
        EXPECT_EQ(node(findIn<DragonWarCell>(view), "m_signNode")->isVisible(), isApplied);
        EXPECT_EQ(ActivityController::getInstance()->m_teamApplyState, isApplied);
    }
}

// The fighters

TEST_F(DragonBattle, AnAnswerBelongsToTheMemberWhoWasAskedFor)
{
    auto* view = openPanel<DragonManageView>();
    tapRow<DragonMemberCell>(view, 0, "m_battleBtn");
    EXPECT_THAT(server.sent("dragon.battle.alliance.play"), IsEmpty()) << "a blank row";
    std::string members;
    // Twenty members are more than the list shows at once, so scrolling hands its cells to other
    // members.
    for (int i = 0; i < 20; ++i)
        members +=
            (i ? "," : "") + CCCommonUtils::format(R"({"uid": "u%d", "name": "N%d", "fight": 0})", i, i);
    reply("dragon.battle.alliance.info",
          json(R"({"fightNum": 0, "maxFightNum": 5, "list": [...]})", members));

    tapRow<DragonMemberCell>(view, 0, "m_battleBtn");
    tapRow<DragonMemberCell>(view, 0, "m_battleBtn"); // impatient
    EXPECT_EQ(server.sent("dragon.battle.alliance.play").at(0)["uid"], "u0");
    auto* list = findIn<ScrollView>(view);
    // Both replies arrive while the tapped cell stands for someone else. They must mark u0 and not
    // the member now in that cell, so no visible row may offer "Take out" until the list is
    // scrolled back. The second tap must neither count twice nor undo the first: the number stays
    // 1.
    list->setContentOffset({0, 0}); // the cells show others now
    reply("dragon.battle.alliance.play", R"({"code": 0})");
    reply("dragon.battle.alliance.play", R"({"code": 0})");
    EXPECT_EQ(shownTexts(list).find("Take out"), std::string::npos);
    EXPECT_EQ(text(view, "m_txt1"), "Chosen: 1 of 5");
    list->setContentOffset(list->minContainerOffset());
    EXPECT_NE(shownTexts(list).find("N0|0|Take out"), std::string::npos) << shownTexts(list);
}

TEST_F(DragonBattle, WhoWasChosenBeforeTheListOpenedAnewCountsOnlyInItsReply)
{
    auto* view = openPanel<DragonManageView>();
    reply("dragon.battle.alliance.info", R"({"list": [{"uid": "u0", "name": "N0", "fight": 0}]})");
    tapRow<DragonMemberCell>(view, 0, "m_battleBtn");
    view->closeSelf();
    view = openPanel<DragonManageView>();
    // What the new panel shows before its own list has come. The late reply belongs to a tap in
    // the closed panel and must not change this number.
    const std::string unknown = text(view, "m_txt1");
    reply("dragon.battle.alliance.play", R"({"code": 0})");
    EXPECT_EQ(text(view, "m_txt1"), unknown);
}

// The ladder

TEST_F(DragonBattle, OneTierAndOneLevelOfTheLadderAreOpen)
{
    // The height of the scrolled content tells which parts are unfolded. Tier 0 starts open:
    // folding it takes 784 down to 564, and unfolding tier 3 gives 796. A level then adds 50
    // members of 75 points, which is 3750, and a second tap takes them away again.
    const auto heightOf = [](Node* view) { return findIn<ScrollView>(view)->getContentSize().height; };
    auto* standings = openPanel<DragonHistoryView>();
    EXPECT_EQ(heightOf(standings), 784);
    tapRow<DragonHistoryRecordCell>(standings, 0, "m_bg");
    EXPECT_EQ(heightOf(standings), 564);
    tapRow<DragonHistoryRecordCell>(standings, 3, "m_bg");
    EXPECT_EQ(heightOf(standings), 796);
    tapRow<DragonHistoryTowCell>(standings, 1, "m_clickNode");
    picture("DragonHistoryView-level");
    EXPECT_EQ(heightOf(standings), 796 + 3750);
    EXPECT_EQ(findAll<DragonHistoryMemberCell>(standings).size(), 50);
    tapRow<DragonHistoryTowCell>(standings, 1, "m_clickNode");
    EXPECT_EQ(heightOf(standings), 796);

    auto* rewards = openPanel<DragonBattleRewardView>();
    // The part of 5 * 90 stays the same throughout. Opening tier 1 raises the rest from 140 to
    // 312, and opening its first level raises that to 580.
    EXPECT_EQ(heightOf(rewards), 140 + 5 * 90);
    tapRow<DragonRewardTitleCell>(rewards, 1, "m_bg");
    EXPECT_EQ(heightOf(rewards), 312 + 5 * 90);
    tapRow<DragonRewardSubTitleCell>(rewards, 0, "m_bg");
    picture("DragonBattleRewardView-level");
    EXPECT_EQ(heightOf(rewards), 580 + 5 * 90);
    Node* tier = node(findDownwards<DragonRewardTitleCell>(rewards).at(0), "m_bg");
    // Dragging on a tier's title scrolls and must not fold or unfold it, so the height stays as it
    // was.
    drag(middleOf(tier), middleOf(tier) - Point(0, 50));
    EXPECT_EQ(heightOf(rewards), 580 + 5 * 90);
}

// The score board

TEST_F(DragonBattle, RowsOfTheScoreBoardUnfoldEachForItself)
{
    // The data goes into the controller before the panel opens, because the panel gets no reply of
    // its own in this test.
    ActivityController::getInstance()->parssDragonData(
        serverData(R"({"teamApplyState": 1, "enemy": {"abbr": "NTH", "name": "Northern Lights"}})"));
    auto* view = openPanel<DragonStatisticsView>();
    // Writes one letter per row from the top, "v" for an unfolded one and "-" for a folded one.
    const auto open = [&]
    {
        std::string flags;
        for (DragonStatisticsCell* row : findDownwards<DragonStatisticsCell>(view))
            flags += node(row, "m_openNode")->isVisible() ? "v" : "-";
        return flags;
    };
    // The second tap must leave row 0 open, giving "vv", and the third folds row 0 without
    // touching row 1. On the ladder, by contrast, opening one part closes another.
    const std::pair<size_t, const char*> taps[] = {{0, "v-"}, {1, "vv"}, {0, "-v"}};
    for (const auto& [row, flags] : taps)
    {
        tapRow<DragonStatisticsCell>(view, row, "m_clickNode");
        EXPECT_EQ(open(), flags);
    }
    picture("DragonStatisticsView-unfolded");
    // The tab that is chosen becomes disabled, and the other can be tapped again.
    tap(view, "m_tab2", 100ms);
    EXPECT_TRUE(isEnabled(view, "m_tab1"));
    EXPECT_FALSE(isEnabled(view, "m_tab2"));
}
