/*
 * Plays the war between servers from both ends: whole journeys, and single windows fed with chosen
 * answers. The Newcomer and Fighter tests send their commands and let the test server answer, so
 * they check state after real round trips such as entering the battlefield and coming home. The
 * WarWindows tests set the shared controllers directly, open a window and hand it an answer with
 * reply() or giveUp(). Time matters throughout: announce() places the war relative to now, and
 * pass() carries an open window over its start or end. A request has to be under way before its
 * reply is given.
 */
#include "controller/PopupViewController.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "scene/cropscene/ShownCity.h"
#include "tests/events/WithEvents.h"

#include "Net/LogInData.h"
#include "Net/NetController.h"
#include "Net/command/WorldMarchCommand.h"
#include "controller/DynamicResourceController.h"
#include "controller/FunBuildController.h"
#include "controller/QuestController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "model/ArmyInfo.h"
#include "model/FunBuildInfo.h"
#include "model/QuestInfo.h"
#include "model/TreatInfo.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/CrossServiceActivity/ActivityRankCell.h"
#include "view/popup/CrossServiceActivity/ActivityTargetCell.h"
#include "view/popup/CrossServiceActivity/CrossServiceActivityView.h"
#include "view/popup/CrossServiceActivity/CrossServiceRankView.h"
#include "view/popup/CrossServiceActivity/CrossServiceTargetView.h"
#include "view/popup/CrossServiceActivity/LianShengView.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/popup/alliance/WarPlaces.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/events/ActivityHistoryView.h"
#include "view/popup/hud/UIComponent.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace
{
using Fighter = Player;

class Newcomer : public Player
{
protected:
    void begin() override
    {
        // The kind of player has to be chosen before the base class begins, since Player::begin()
        // starts the game with whatever the server has by then.
        Server::beginsAs("new");
        Player::begin();
    }
};

// Begins each test with a war that is running and a city that just meets the entry level, but with
// no ticket given. A test then takes away or adds the one thing it is about.
class WarWindows : public WithEvents
{
protected:
    static constexpr int ticket = 200381;

    void SetUp() override
    {
        WithEvents::SetUp();
        // The ticket and the level are set by hand because the entry checks read them from the
        // controller. Level 6 here and city(6) below belong together: with city(5) the entry is
        // refused for the level.
        events()->m_ckfEnterItem = ticket;
        events()->m_ckfEnterLevel = 6;
        city(6);
        announce(-60, 600);
    }

    // Writes straight into the building map, where operator[] makes the entry if it is lacking.
    // Calling it again changes the level of the same building, so a test may raise or lower it
    // midway.
    static void city(int level)
    {
        constexpr int castle = 400000000;
        FunBuildInfo& building = global()->buildingMap[castle];
        building.itemId = 400000;
        building.level = level;
    }
    // Both times are seconds from now, negative for the past: (-60, 600) is a war that began a
    // minute ago and lasts ten more. What is given as more goes into the JSON as it stands, so it
    // must be complete members such as "firstEnter": 1.
    static void announce(int start, int end, const std::string& more = "")
    {
        events()->paraseEventObj(
            listOf(json(R"({"id": 57006, "startTime": ?, "endTime": ?, ...})", in(start), in(end), more)));
    }
    // The id serves as the map key too, so a second target with the same id replaces the first.
    // Progress is fixed at 5 of 20, which the windows show as "5/20", and the second reward is two
    // pieces of item 200202, shown as "X2".
    static void addTarget(const std::string& id, int state, int phase)
    {
        QuestInfo* task = QuestInfo::create();
        task->id = id;
        task->type = QuestInfo::crossServer;
        task->state = state;
        task->currPhase = phase;
        task->num = 5;
        task->para2 = 20;
        task->name = "Task " + id;
        task->icon1 = "quest_war_1.png";
        task->reward = listOf(R"({"type": 5, "value": 20}, {"type": 7, "value": {"id": 200202, "num": 2}})");
        QuestController::getInstance()->m_ckfTasks[id] = task;
    }
    CrossServiceActivityView* openWindow()
    {
        // Closing everything first lets a test call this repeatedly: dialogs left from the last
        // attempt would otherwise lie on top. The score request is answered with zeros here, so
        // callers get a window that has its data.
        closeAll();
        events()->openCrossServerActivity();
        pass(500ms);
        reply("ckf.get.score", R"({"userScore": {"userScore": 0, "userRank": 0}})");
        return top<CrossServiceActivityView>();
    }
};
} // namespace

TEST_F(Newcomer, HasNoScoreOfEarlierWars)
{
    ActivityController::getInstance()->openCrossServerActivity();
    pass(1s);
    picture("War-newcomer");
    auto* window = top<CrossServiceActivityView>();
    // A score of 3,200 would be one left from an earlier war. The rank is checked in the
    // controller as well, since the text alone would not show a wrong value kept there.
    EXPECT_THAT(shownTexts(window), AllOf(HasSubstr(localText("138104")), Not(HasSubstr("3,200"))));
    EXPECT_EQ(ActivityController::getInstance()->m_ckfUserRank, 0);
}

TEST_F(Fighter, GoesToTheBattlefieldClaimsATargetAndComesHome)
{
    // Returns a copy made at the time of the call. Entering and leaving the battlefield change the
    // player's data, so each check has to ask anew.
    const auto player = [] { return GlobalData::shared()->playerInfo; };
    // The old scene's snapshot must be gone, the map must exist and it must be running. Any one of
    // these alone can hold while the change of scene is still going on.
    const auto arrived = []
    {
        const WorldMapView* map = WorldMapView::instance();
        return !SceneController::getInstance()->switchSnapshot && map && map->isRunning();
    };
    await([] { return DynamicResourceController::getInstance()->checkServerFightResource(); });
    GlobalData::shared()->treatMap.clear(); // the wounded would have to be healed first
    const auto atHome = [] { return GlobalData::shared()->armyMap.at("107000").free; };
    // Counted before ten of them march off. After the entry the same number must be free again,
    // which shows that the ten under way were brought back and not left behind.
    const int militia = atHome();
    ValueDict* soldiers = ValueDict::create();
    soldiers->set("107000", 10);
    (new WorldMarchCommand(WorldController::getIndexByPoint({424, 506}), MarchMethodType::ordinary, "", 0,
                           soldiers))
        ->sendAndRelease();
    pass(1s);
    EXPECT_EQ(WorldController::getInstance()->marchInfo.size(), 1u);
    ActivityController::getInstance()->openCrossServerActivity();
    pass(1s);
    picture("War-home");
    // At home this button enters the war. Later, on the battlefield, the same button opens the
    // ranks instead.
    tap(top<CrossServiceActivityView>(), "m_btn1");
    await(arrived);
    pass(5s);
    EXPECT_TRUE(GlobalData::shared()->crossKingdomFight);
    EXPECT_EQ(player().serverId, 5001);
    EXPECT_EQ(player().crossFightSrcServerId, 1);
    EXPECT_EQ(atHome(), militia) << "who was under way comes along";
    closeAll(); // the map's introduction

    picture("War-display");
    // One target is still in progress (state 0) and one is complete (state 1). Claiming the
    // complete one must therefore leave exactly one in m_ckfTasks. The login is renewed so that
    // the client learns of the targets changed on the server.
    Server::changesPlayer(R"({"ckfTask": [
        {"id": "2600101", "state": 0, "num": 320, "currPhase": 2, "maxPhase": 5, "reward": []},
        {"id": "2600102", "state": 1, "num": 10, "currPhase": 3, "maxPhase": 3,
         "reward": [{"type": 5, "value": 20}, {"type": 7, "value": {"id": 200202, "num": 2}}]}]})");
    LogInData::shared()->renew();
    pass(1s);
    tap(UIComponent::getInstance(), "m_csNode");
    auto* window = top<CrossServiceTargetView>();
    picture("War-targets");
    tap(window, "m_rwdBtn");
    pass(2s);
    EXPECT_EQ(QuestController::getInstance()->m_ckfTasks.size(), 1u);
    for (const char* tab : {"m_tab1", "m_tab3", "m_tab4"})
    {
        tap(window, tab);
        picture(std::string("War-") + tab);
    }
    // Going to the city does not end the stay in the war: the tile shown from there must lead back
    // to the battlefield's map, not to the map of the home server.
    SceneController::getInstance()->gotoScene(SceneController::sceneCity);
    pass(10s);
    ASSERT_TRUE(shownCity());
    WarPlaces::showTile(1300); // of a rally, say
    await(arrived);
    EXPECT_EQ(WorldController::getInstance()->currentMapType, MapType::serverFight);

    ActivityController::getInstance()->openCrossServerActivity();
    pass(1s);
    picture("War-away");
    tap(top<CrossServiceActivityView>(), "m_btn1");
    picture("War-ranks");
    // The ranks lie over the activity window, so they have to go before its exit button can be
    // reached. Leaving asks for a yes, and only after the arrival are the home server's values
    // back.
    PopupViewController::getInstance()->removeLastPopupView();
    tap(top<CrossServiceActivityView>(), "m_exitBtn");
    sayYes();
    await(arrived);
    pass(5s);
    EXPECT_FALSE(GlobalData::shared()->crossKingdomFight);
    EXPECT_EQ(player().serverId, 1);
}

TEST_F(WarWindows, WhatTheEntryLacksIsSaidAndNothingIsSent)
{
    // Each call opens a new window and returns the text of the dialog that the button brings. The
    // obstacles are removed one by one in the order in which the entry checks them: level,
    // wounded, ticket. A text thus proves that the earlier checks were passed.
    const auto pressed = [this]
    {
        tap(openWindow(), "m_btn1", 500ms);
        return ::shownTexts(top<YesNoDialog>());
    };
    city(5);
    EXPECT_THAT(pressed(), HasSubstr(localText("138021", {"6"})));
    city(6);
    global()->treatMap["107000"].dead = 5;
    EXPECT_THAT(pressed(), HasSubstr(localText("138110")));
    global()->treatMap.clear();
    EXPECT_THAT(pressed(), HasSubstr(localText("138022")));
    // With the ticket in hand the dialog is a question that names it. As nobody has said yes, the
    // request must still be unsent.
    item(ticket).setCNT(1);
    item(ticket).uuid = "t1";
    EXPECT_THAT(pressed(), HasSubstr(localText("138090", {item(ticket).getName()})));
    EXPECT_TRUE(server.sent("ckf.access").empty());

    // After a lost answer the player can try again, after a refusal in a new window.
    Button* enter = node<Button>(openWindow(), "m_btn1");
    // The lost answer comes first because it leaves the button enabled for a second press. After
    // the refusal the button stays disabled, so no further round could follow in this window.
    for (const bool isRefused : {false, true})
    {
        touch(enter);
        pass(500ms);
        sayYes(500ms);
        EXPECT_TRUE(isWaiting() && !enter->isEnabled());
        if (isRefused)
            reply("ckf.access", R"({"errorCode": "E100000"})");
        else
            giveUp();
        EXPECT_FALSE(isWaiting());
        EXPECT_EQ(enter->isEnabled(), !isRefused);
        if (isRefused)
            PopupViewController::getInstance()->removeLastPopupView();
    }
    // The request names the ticket by its uuid. Neither the lost nor the refused attempt may use
    // it up, so the count is still 1.
    EXPECT_EQ(server.sent("ckf.access").at(0)["itemUUid"], "t1");
    EXPECT_EQ(item(ticket).getCNT(), 1);

    announce(-60, 600, R"("firstEnter": 1)");
    item(ticket).setCNT(0);
    // No sayYes() follows: the free entry sends its request at once, without a question and
    // without a ticket in the bag.
    tap(openWindow(), "m_btn1", 100ms);
    EXPECT_EQ(server.sent("ckf.access").back()["itemUUid"], "") << "the first time is free";
}

TEST_F(WarWindows, AWarThatEndsWhileItIsOpenLeavesItsRanks)
{
    // Opening takes half a second of the three, so the window still sees the war running. The four
    // seconds below then carry it past the end.
    announce(-60, 3);
    CrossServiceActivityView* window = openWindow();
    EXPECT_THAT(::shownTexts(window), AllOf(HasSubstr(localText("138019")), HasSubstr(localText("138104"))));
    pass(4s);
    EXPECT_THAT(::shownTexts(window),
                AllOf(HasSubstr(localText("133083")), Not(HasSubstr(localText("138019")))));
    tap(window, "m_btn1", 500ms);
    auto* ranks = top<CrossServiceRankView>();
    ASSERT_TRUE(ranks);
    // The second kingdom entry and the member entry have no reward list, and the view has to cope
    // with that. "X7" can come only from the value 7 in the first kingdom's reward, so it tells
    // which tab is shown.
    reply("ckf.reward.info", R"({"ckfReward": {"member": [{"min": 1, "max": 1}],
        "kingdom": [{"effect": 502600, "reward": [{"type": 5, "value": 7}]}, {"effect": 502601}]}})");
    EXPECT_THAT(::shownTexts(ranks), AllOf(HasSubstr(localText("138074")), HasSubstr("X7"),
                                           HasSubstr(localText("138009", {"0"}))));
    touch(node(ranks, "m_tab2"));
    EXPECT_THAT(::shownTexts(ranks), Not(HasSubstr("X7")));
    tap(ranks, "m_playerBtn", 500ms);
    EXPECT_TRUE(top<ActivityHistoryView>());
}

TEST_F(WarWindows, AWarThatBeginsWhileItIsOpenShowsItsScores)
{
    // The window opens about half a second into the three before the start, while the scores are
    // hidden. It has to show them by itself, without being opened anew.
    announce(3, 600);
    CrossServiceActivityView* window = openWindow();
    EXPECT_FALSE(node(window, "m_infoNode")->isVisible());
    pass(5s);
    EXPECT_TRUE(node(window, "m_infoNode")->isVisible());
    picture("War-begun");
}

TEST_F(WarWindows, TheScoreTableFollowsTheFirstRuleThatFits)
{
    city(7); // as soldiers of level 3
    // A rule reads "highest;lowest|percent" on the difference between the enemy's level and one's
    // own, and k9 is the base of 15. Own level is 3: level 1 is -2, so k4 halves 15 to 7.5, cut to
    // 7. Levels 2 and 3 fit no rule and keep 15. Level 4 is +1, so k3 gives 22.5, cut to 22. Level
    // 5 is +2 and fits k2 and k3, and the earlier k2 gives 30. k1 has no percent and changes
    // nothing.
    events()->m_ckfScoreTexts = {
        {"k1", "5;3"}, {"k2", "9;2|100"}, {"k3", "9;1|50"}, {"k4", "-2;-9|-50"}, {"k9", "15"}};
    ServerWar::openScoreTable();
    std::string scores;
    for (int level = 1; level <= 10; ++level)
        scores += "\n" + localText("138069", {std::to_string(level), level == 1   ? "7"
                                                                     : level <= 3 ? "15"
                                                                     : level == 4 ? "22"
                                                                                  : "30"});
    EXPECT_THAT(::shownTexts(top<TipsView>()), HasSubstr(scores + "\n"));
}

TEST_F(WarWindows, RanksCountUpFromWhatWasSeenLast)
{
    auto* window = openPanel<CrossServiceTargetView>();
    press(window, "onClickTab3");
    EXPECT_TRUE(findAll<ActivityRankCell>(window).empty());
    // Players b and c have no name, score or server, yet they must still get their rows. Nothing
    // is said of kingdoms, which is why the other tab stays empty later.
    reply("ckf.get.score", R"({"userScore": {"userScore": 3000, "userRank": 4, "rankList": [
        {"uid": "a", "name": "Ada", "abbr": "OAK", "serverId": 2, "score": 9, "pic": "g015"}, {"uid": "b"},
        {"uid": "c"}, {"uid": "d", "name": "Bo", "serverId": 3, "score": 1234}]}})");
    EXPECT_FALSE(isWaiting());
    press(window, "onClickTab4");
    const CCLabelQJ* score = node<CCLabelQJ>(window, "m_txt1Value");
    // The label starts at 0 and rises by a share per frame: 200 after the first is a fifteenth of
    // 3000. Once it has reached the end, coming back to the tab shows 3,000 at once.
    EXPECT_STREQ(score->getString(), "0");
    frame();
    EXPECT_STREQ(score->getString(), "200");
    pass(1s);
    EXPECT_STREQ(score->getString(), "3,000");
    const auto rows = findDownwards<ActivityRankCell>(window);
    // Four players make five rows, for the last one holds the button to the history. The first
    // place shows no number in its text, the fourth does, and a player without an alliance has no
    // brackets before the name.
    ASSERT_EQ(rows.size(), 5u);
    EXPECT_EQ(::shownTexts(rows[0]), "(OAK)Ada|" + localText("138027") + "#2|9");
    EXPECT_EQ(::shownTexts(rows[3]), "4|Bo #3|1,234");
    press(window, "onClickTab3");
    EXPECT_TRUE(findAll<ActivityRankCell>(window).empty()) << "nothing is known of the kingdoms";
    press(window, "onClickTab4");
    EXPECT_STREQ(score->getString(), "3,000");

    tap(findDownwards<ActivityRankCell>(window).back(), "m_btn1", 500ms);
    EXPECT_TRUE(top<ActivityHistoryView>());
}

TEST_F(WarWindows, TheCompleteTargetOfTheLowestPhaseComesFirst)
{
    // Target 1 has the lowest phase but is not complete, and target 2 is complete but has a higher
    // phase than target 3. So 3 must be shown first, and 2 after it has been claimed.
    addTarget("1", QuestInfo::inProgress, 1);
    addTarget("2", QuestInfo::complete, 3);
    addTarget("3", QuestInfo::complete, 2);
    auto* window = openPanel<CrossServiceTargetView>();
    reply("ckf.get.score", "{}");
    EXPECT_THAT(::shownTexts(window), AllOf(HasSubstr("Task 3"), HasSubstr("5/20"), HasSubstr("X2")));
    // 5 of 20 is a quarter, and the bar's width follows from it.
    EXPECT_EQ(node(window, "m_perSpr")->getContentSize(), Size(125, 26));
    touch(node(window, "m_rwdBtn"));
    reply("task.reward.get", R"({"errorCode": "E100000"})");
    PopupViewController::getInstance()->removeLastPopupView();
    pass(1s);
    touch(node(window, "m_rwdBtn"));
    EXPECT_EQ(server.sent("task.reward.get").size(), 1u) << "not before the page is made anew";
    // Switching tabs builds the page anew, which frees the button that the refused claim had left
    // locked. The second request must name target 3 again, because the refusal did not remove it.
    press(window, "onClickTab1");
    press(window, "onClickTab2");
    touch(node(window, "m_rwdBtn"));
    reply("task.reward.get", R"({"reward": []})");
    ASSERT_EQ(server.sent("task.reward.get").size(), 2u);
    EXPECT_EQ(server.sent("task.reward.get").at(1)["id"], "3");
    pass(1s);
    EXPECT_THAT(::shownTexts(window), HasSubstr("Task 2"));
    // The open window goes on showing the last target it had, together with the notice. A window
    // opened after the clearing has no such target to fall back on, so its button is hidden.
    QuestController::getInstance()->m_ckfTasks.clear();
    press(window, "onClickTab1");
    press(window, "onClickTab2");
    EXPECT_THAT(::shownTexts(window), AllOf(HasSubstr(localText("138089")), HasSubstr("Task 2")));
    picture("War-no-more-targets");
    window = openPanel<CrossServiceTargetView>();
    press(window, "onClickTab2");
    EXPECT_THAT(::shownTexts(window), HasSubstr(localText("138089")));
    EXPECT_FALSE(shows(window, "m_rwdBtn")) << "there was none";
    picture("War-no-target");
}

TEST_F(WarWindows, TheLastRoundIsCountedToItsEndAndItsTimeGoes)
{
    announce(-60, 3);
    auto* window = openPanel<CrossServiceTargetView>();
    const CCLabelQJ* round = node<CCLabelQJ>(window, "m_timeTxt");
    // The last digit is left out because it depends on how many frames have gone by. With three
    // seconds left, this beginning fits any of the possible values.
    EXPECT_THAT(round->getString(), HasSubstr("00:00:0"));
    pass(5s);
    EXPECT_STREQ(round->getString(), "");
    EXPECT_THAT(text(window, "m_descTxt"), Not(HasSubstr("00:00:0")));
}

TEST_F(WarWindows, StreaksLeadToTheirCities)
{
    auto* window = open<LianShengView>();
    // The second entry has only a name, and a cell is expected for it all the same.
    reply("ckf.streak.list", R"({"list": [{"name": "Ada", "abbr": "OAK", "serverId": 2, "pointId": 1205,
        "streakNum": 4}, {"name": "Bo"}]})");
    EXPECT_EQ(findAll<LianShengCell>(window).size(), 2u);
    picture("LianShengView-rows");
    touch({320, 20});
    pass(500ms);
    // The cast gives null both when nothing is open and when another window is on top, so either
    // counts as closed.
    EXPECT_FALSE(dynamic_cast<LianShengView*>(top()));
}

TEST_F(WarWindows, ATargetRowHasRewardsOrAButton)
{
    addTarget("1", QuestInfo::inProgress, 1);
    addTarget("2", QuestInfo::complete, 2);
    const auto& tasks = QuestController::getInstance()->m_ckfTasks;
    Node* list = Node::create();
    list->setContentSize({640, 1136});
    // The rows hang in a plain node in the scene instead of the real window. They need to be in
    // the scene because touches and convertToWorldSpace() work with world positions.
    scene()->addChild(list);
    ActivityTargetCell* row = ActivityTargetCell::create(tasks.at("1"), list);
    row->setPositionY(300);
    list->addChild(row);
    ActivityTargetCell* complete = ActivityTargetCell::create(tasks.at("2"), list);
    complete->setPositionY(600);
    list->addChild(complete);
    pass(100ms);
    picture("ActivityTargetCell");
    EXPECT_EQ(node(row, "m_rewardNode")->getPositionX(), 266);

    // Index 1 is the item, the second of the two rewards in addTarget(). Its name shows only while
    // the finger is down, hence land() and lift() apart instead of a touch().
    const Point reward = findAll<TargetRewardCell>(row)[1]->convertToWorldSpace({});
    land({reward});
    pass(300ms);
    const std::string name = item(200202).getName();
    EXPECT_THAT(::shownTexts(scene()), HasSubstr(name));
    picture("ActivityTargetCell-tip");
    lift();
    frame();
    EXPECT_THAT(::shownTexts(scene()), Not(HasSubstr(name)));
    touch(node(complete, "m_rwdBtn"));
    // The second touch comes before any answer. Only one request may go out, or the same target
    // would be claimed twice.
    touch(node(complete, "m_rwdBtn"));
    EXPECT_EQ(server.sent("task.reward.get").size(), 1u);
}
