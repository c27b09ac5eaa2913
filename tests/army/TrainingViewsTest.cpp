/*
 * Drives the panels for training, building traps, viewing and dismissing soldiers against a server
 * whose replies the tests give by hand. The fixture sets up buildings, prices and stocks from
 * which the expected counts can be worked out; a test opens a panel, types, drags or taps, and
 * then checks the request sent and what the panel shows. Many tests change the army, the stocks or
 * the queue while a panel or a question is open, because an order has to fit the moment it is
 * confirmed and not the moment the panel opened.
 */
#include "Ext/Everyday.h"
#include "Ext/GUI/CCSliderBar.h"
#include "controller/LocalController.h"
#include "engine/control/EditBox.h"
#include "engine/files/UserDefaults.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithArmy.h"
#include "view/popup/army/FireSoldierView.h"
#include "view/popup/army/MakingSoldierView.h"
#include "view/popup/army/ProductionSoldiersView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/army/ProductionSoldiersView_NewCell.h"
#include "view/popup/army/SoldierInfoView.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"

namespace
{
constexpr int barracks = 423000009;
constexpr int workshop = 416000004;

/** Barracks of level 5 that train 22 at a time: two open kinds and a locked one. The wall holds 60 traps. */
class TrainingViews : public WithArmy
{
protected:
    void SetUp() override
    {
        WithArmy::SetUp();
        InitData::initArmy(serverData(R"({"army": [
            {"id": 107000, "free": 300, "march": 50, "time": 10, "food": 10, "wood": 4},
            {"id": 107001, "free": 37, "time": 60, "food": 20, "wood": 10, "attack": 14, "power": 2},
            {"id": 107002, "time": 90, "food": 30}]})"));
        // With 1,000 wood in stock this price pays for 10 traps, fewer than the wall has room for,
        // so wood is the limit unless a test raises it.
        traps("107900").wood = 100;
        // A trap order's count is remembered beyond its panel; clearing it keeps one test's order
        // from setting the count another test opens with.
        UserDefaults::shared()->setInt("trap_107900", 0);
        buildWith(barracks, 5, "1;107000|4;107001|7;107002");
        buildWith(workshop, 1, "1;107900");
        build(400000000, 0).level = 5;
        build(410000038, 22);
        build(419000001, 60);
        // The controller is a singleton and one test raises this value, so each test has to start
        // from zero again.
        FunBuildController::getInstance()->m_trainBase = 0;
        global()->goldTimeFactors = {{"k1", 60}, {"k2", 0}};
        global()->resourceInfo.food = 1000;
        global()->resourceInfo.wood = 1000;
    }
    // The kinds are pairs of building level and soldier id, split by a bar. At level 5, "4;107001"
    // is open and "7;107002" is locked. The name comes from the row of the key without its last
    // three digits: 423000009 leads to row 423000.
    static void buildWith(int key, int level, const std::string& kinds)
    {
        FunBuildInfo& building = build(key, 0);
        building.level = level;
        building.openArms = kinds;
        building.name = rowOf(key / 1000)->getText("name");
    }
    static FireSoldierView* show(FireSoldierView* view)
    {
        PopupViewController::getInstance()->addPopupView(view, false, false);
        return view;
    }

    static std::string count(Node* view) { return findIn<EditBox>(view)->getText(); }
    // Goes through the real edit box: touch, change, end. The box must have begun editing, or the
    // text would reach nobody; that assertion leaves only this helper, and the test goes on.
    // Passing false for the last argument ends the typing without the return key.
    void type(Node* view, const std::string& typed, bool returns = true)
    {
        touch(findIn<EditBox>(view));
        ASSERT_TRUE(findIn<EditBox>(view)->isEditing());
        EditBox::inputChanged(typed);
        EditBox::inputEnded(typed, returns);
        frame();
    }
    // A running batch lives in two places, the queue and the soldier's own record, and both get
    // the same kind and the same end.
    void beginBatch(int seconds)
    {
        QueueController::getInstance()->addQueueInfo(serverData(job(1, 107001, seconds)), 0);
        soldiers("107001").finishTime = worldTime() + seconds;
        soldiers("107001").train = 9;
    }
};
} // namespace

TEST_F(TrainingViews, ThePagesBeginAtTheBestKindAndTurnForAQuarterOfTheirWidth)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    EXPECT_EQ(text(view->getCurShowCell(), "m_soldierName"), "Shield guards LV.2");
    // The finger stays down, 200 points to the left, so that two pages are in sight at once and
    // only the current one may show its name.
    land({{320, 700}});
    slide({{120, 700}});
    const auto pages = findAll<ProductionSoldiersView_NewCell>(view);
    EXPECT_GE(pages.size(), 2u);
    for (ProductionSoldiersView_NewCell* page : pages)
        EXPECT_EQ(text(page, "m_soldierName").empty(), page != view->getCurShowCell());
    picture("turning");
    // Back where it began before the finger lifts: the way covered is zero and the page doesn't
    // turn.
    slide({{320, 700}});
    lift();
    const auto swipe = [&](float y, float distance)
    {
        drag({320, y}, {320 + distance, y});
        pass(600ms);
        return view->getCurPage();
    };
    // Exactly 160 points are not yet enough, 162 below are.
    EXPECT_EQ(swipe(700, -160), 1);
    // The same movement lower down belongs to the slider: the page stays and the count falls to 1.
    EXPECT_EQ(swipe(302, -200), 1); // on the slider
    EXPECT_EQ(count(view->getCurShowCell()), "1");
    EXPECT_EQ(swipe(700, -162), 2);
    // Page 2 is the last one, so even a long swipe leads no further.
    EXPECT_EQ(swipe(700, -300), 2);
    picture("locked");
    EXPECT_EQ(text(view->getCurShowCell(), "m_lockTxt"), "Needs Barracks at level 7");
    EXPECT_FALSE(node(view, "m_bottomNode")->isVisible());
    EXPECT_FALSE(node(view, "m_rightBtn")->isVisible());

    // Two steps back from page 2 reach page 0, whose number joins those at home and those
    // marching: 300 + 50 = 350.
    tap(view, "m_leftBtn");
    tap(view, "m_leftBtn");
    EXPECT_EQ(text(view->getCurShowCell(), "m_numValueTxt"), "350");
    EXPECT_TRUE(node(view, "m_bottomNode")->isVisible());
    EXPECT_FALSE(node(view, "m_leftBtn")->isVisible());
}

TEST_F(TrainingViews, AFingerThatTremblesOnThePageKeepsTheCount)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    tap(view, "m_leftBtn");
    // One less than the full batch of 22, so a page that was set up anew would give itself away by
    // showing 22.
    press(view->getCurShowCell(), "onReduceClick");
    const Point details = middleOf(node(view->getCurShowCell(), "m_infoBtn"));
    // Three points of movement still count as a tap on the details button, and not as the start of
    // a swipe.
    drag(details, details + Point(3, 0));
    EXPECT_TRUE(top<SoldierInfoView>());
    EXPECT_EQ(count(view->getCurShowCell()), "21");
}

TEST_F(TrainingViews, NothingIsSoldWhileAnArrowTurnsThePage)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    // No time passes between the two touches, so the second one meets a page that is still
    // turning.
    touch(node(view, "m_leftBtn"));
    touch(node(view, "m_immediateBtn"));
    EXPECT_TRUE(server.sent("army.cd").empty());

    // A popup laid over the panel and taken away again must not leave the buttons dead; the order
    // then names the kind the arrow led to, 107000.
    PopupViewController::getInstance()->addPopupInView(FireSoldierView::create(&soldiers("107000")));
    pass(1s);
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    touch(node(view, "m_immediateBtn"));
    EXPECT_EQ(server.sent("army.cd").at(0)["id"], "107000");
}

TEST_F(TrainingViews, ALateReplyLeavesThePanelsAboveOpen)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    touch(node(view, "m_trainBtn"));
    // The reply to an order closes the training panel, but here another popup lies on top when it
    // comes. Closing whatever is topmost would take the wrong one.
    PopupViewController::getInstance()->addPopupInView(
        SoldierInfoView::create(&soldiers("107001"), barracks));
    pass(1s);
    reply("army.add", json(R"({"finish": ?, "queue": ...})", in(60), job(1, 107001, 60)));
    EXPECT_TRUE(top<SoldierInfoView>());
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_EQ(top(), view);
}

TEST_F(TrainingViews, WhateverIsTypedTheCountStaysWithinTheBatch)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    Node* page = view->getCurShowCell();
    EXPECT_EQ(count(page), "22");
    // Anything but digits is dropped, so "-5" gives 5 and "1a3" gives 13. Nothing or zero becomes
    // 1, and a number too long for an int ends at the limit of 22. The last case leaves 13 for the
    // checks below.
    const std::pair<const char*, const char*> cases[] = {
        {"", "1"}, {"-5", "5"}, {"0", "1"}, {"999999999999", "22"}, {"abc", "1"}, {"1a3", "13"}};
    for (const auto& [typed, chosen] : cases)
    {
        type(page, typed);
        EXPECT_EQ(count(page), chosen) << typed;
    }
    // For 13 soldiers: 13 x 20 food and 13 x 60 seconds.
    EXPECT_EQ(text(page, "m_useFoodTxt"), "260");
    EXPECT_EQ(text(view, "m_timeTxt"), "00:13:00");
    press(page, "onAddClick");
    post(ArmyController::updateArmyData); // a soldier has left another building
    EXPECT_EQ(count(page), "14");

    touch(findIn<EditBox>(page));
    EditBox::inputChanged("5000");
    // During the typing the box keeps what was typed, while food and time are already reckoned for
    // 22: 22 x 20 = 440.
    EXPECT_EQ(count(page), "5,000");
    EXPECT_EQ(text(page, "m_useFoodTxt"), "440") << "the finger that ends the typing may press a button";
    EXPECT_EQ(text(view, "m_timeTxt"), "00:22:00");
    FunBuildController::getInstance()->m_trainBase += 10; // a tent is ready meanwhile
    // The limit is now 32, yet the order must be for the 22 whose price he saw when he pressed.
    EditBox::inputEnded("5000", false);
    tap(view, "m_immediateBtn");
    EXPECT_EQ(server.sent("army.cd").at(0)["num"], "22");
}

TEST_F(TrainingViews, OnlyAnAcceptedOrderCountsAndAFailedOneFreesTheButtons)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    tap(view, "m_trainBtn");
    // The second tap comes before any reply and must not become a second order.
    tap(view, "m_trainBtn");
    ASSERT_EQ(server.sent("army.add").size(), 1u);
    EXPECT_EQ(server.sent("army.add")[0]["gold"], "false");
    EXPECT_FALSE(isWaiting()) << "the sign is for what comes at once";
    reply("army.add", R"({"errorCode": "E100001"})");
    // Closes the message about the error; the panel below has to be still open and ready for
    // another try.
    sayYes();
    ASSERT_EQ(top(), view);

    tap(view, "m_immediateBtn");
    EXPECT_EQ(server.sent("army.cd").size(), 1u);
    EXPECT_TRUE(isWaiting());
    // No reply at all is the other way to fail: the waiting sign has to go, and no soldier may
    // have been added in advance.
    server.loses("army.cd");
    giveUp();
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(soldiers("107001").train, 0);
    EXPECT_EQ(soldiers("107001").free, 37);
    tap(view, "m_immediateBtn");
    EXPECT_EQ(server.sent("army.cd").size(), 2u);
}

TEST_F(TrainingViews, MissingResourcesAreBoughtOnlyAfterAsking)
{
    global()->fortMap["107910"].free = 5; // all kinds share the places
    global()->goldResourceFactors[0] = {{"k1", 1000000}};
    global()->goldResourceFactors[1] = {{"k1", 1}, {"k2", 1}, {"k3", 0}};
    global()->goldResourceFactors[3] = {{"k2", 0.1f}};
    auto* view = openPanel<ProductionSoldiersView_New>(workshop);
    EXPECT_EQ(count(view), "10"); // what the wood pays for
    // 40 of the one kind and 5 of the other are built, which leaves 15 places; the wood for 10 is
    // the tighter limit.
    EXPECT_EQ(text(view, "m_maxFortNum"), "Built: 45, places: 60");
    picture("traps");
    // Ten traps cost 1,000 wood, so 500 are missing when he is asked.
    global()->resourceInfo.wood = 500;
    tap(view, "m_trainBtn");
    ASSERT_TRUE(top<ConfirmDialogView>());
    // While the question is open the gap grows from 500 to 700, so the price he is agreeing to no
    // longer holds.
    global()->resourceInfo.wood = 300;
    press(top(), "keyPressedBtnOk");
    frame();
    EXPECT_TRUE(server.sent("fort.build").empty()) << "the price has risen: he is asked again";
    // Takes the gold away and keeps the amount: the agreement now ends in the popup about missing
    // gold, and again nothing is sent.
    const int gold = std::exchange(global()->playerInfo.gold, 0);
    press(top<ConfirmDialogView>(), "keyPressedBtnOk");
    frame();
    EXPECT_TRUE(server.sent("fort.build").empty());
    top<ConfirmCoinView>()->closeSelf();
    pass(500ms);
    global()->playerInfo.gold = gold;
    tap(view, "m_trainBtn");
    press(top<ConfirmDialogView>(), "keyPressedBtnOk");
    frame();
    EXPECT_EQ(server.sent("fort.build").at(0)["gold"], "true");
    reply("fort.build", "{}");
    EXPECT_EQ(popups(), 0);

    view = openPanel<ProductionSoldiersView_New>(workshop);
    EXPECT_EQ(count(view), "10"); // as last bought, though the wood pays for 5
    // 55 + 5 fill all 60 places, so both buttons must answer with a hint; the single request
    // counted at the end is the earlier one.
    traps("107900").free = 55;    // and the five others
    tap(view, "m_trainBtn");
    press(top(), "keyPressedBtnOk");
    EXPECT_EQ(takeHints(), "The wall has no room for more traps.");
    tap(view, "m_immediateBtn");
    EXPECT_EQ(takeHints(), "The wall has no room for more traps.");
    EXPECT_FALSE(isWaiting());
    EXPECT_EQ(server.sent("fort.build").size(), 1u);
}

TEST_F(TrainingViews, ABusyBuildingTakesNoOrderAndItsEndClosesThePopup)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    // The batch begins after the panel has opened, so the panel still offers its train button and
    // the press has to find out that the building is busy.
    beginBatch(120);
    tap(view, "m_trainBtn");
    sayYes();
    EXPECT_EQ(popups(), 0);
    EXPECT_TRUE(server.sent("army.add").empty());
    EXPECT_EQ(soldiers("107001").train, 9);

    view = openPanel<ProductionSoldiersView_New>(barracks);
    EXPECT_FALSE(node(view, "m_bottomNode")->isVisible());
    EXPECT_EQ(text(view, "m_nameText"), "Shield guards");
    tap(view, "m_clearCDBtn");
    EXPECT_EQ(server.sent("queue.ccd").at(0)["isGold"], "1");
    EXPECT_EQ(popups(), 0);

    // Three seconds are left and four pass: the popup goes by itself when the batch ends.
    beginBatch(3);
    openPanel<ProductionSoldiersView_New>(barracks);
    picture("busy");
    pass(4s);
    EXPECT_EQ(popups(), 0);
}

TEST_F(TrainingViews, TheDrumPanelFollowsTheRunningBatchAndBoundsTrapsByTheWall)
{
    beginBatch(600);
    // The running batch is of 107001, so no view is made for another kind.
    EXPECT_FALSE(MakingSoldierView::create("107000", qidOf("barracks"), barracks));
    auto* making = openPanel<MakingSoldierView>("107001", qidOf("barracks"), barracks);
    tap(making, "m_killCDBtn");
    EXPECT_EQ(server.sent("queue.ccd").size(), 1u);
    EXPECT_FALSE(isWaiting());
    // An empty reply doesn't end the batch, which is why the panel that follows still shows the
    // bar.
    reply("queue.ccd", "{}");
    ASSERT_TRUE(top<ProductionSoldiersView>());
    EXPECT_TRUE(node(top(), "m_cdBarNode")->isVisible());
    picture("drum-busy");
    closeAll();

    global()->resourceInfo.wood = 100000;
    auto* panel = openPanel<ProductionSoldiersView>(workshop);
    // The wood would pay for 1,000, but 60 places less 40 traps leave 20.
    EXPECT_EQ(count(panel), "20");
    press(panel, "onReduceClick");
    tap(panel, "m_trainBtn");
    EXPECT_EQ(server.sent("fort.build").at(0)["num"], "19");
    reply("fort.build", "{}");
    EXPECT_EQ(traps("107900").train, 19);
    EXPECT_EQ(popups(), 0);

    traps("107900").free = 60;
    // With a full wall there is nothing to train, and so no button for a guide to point at.
    EXPECT_FALSE(openPanel<ProductionSoldiersView>(workshop)->getGuideNode("train"));
}

TEST_F(TrainingViews, EachKindOfTroopsIsDismissedUnderItsOwnKey)
{
    // The same view serves all three; the record it is made from decides which request is sent and
    // how many can be dismissed.
    const std::tuple<CCSafeObject<FireSoldierView>, const char*, const char*> cases[] = {
        {FireSoldierView::create(&soldiers("107001")), "army.fire", "/37"},
        {FireSoldierView::create(&traps("107900")), "fort.destory", "/40"},
        {FireSoldierView::create(&wounded("107000")), "hospital.fire", "/30"}};
    for (const auto& [view, key, total] : cases)
    {
        show(view);
        EXPECT_EQ(text(view, "m_numMaxText"), total);
        EXPECT_EQ(text(view, "m_titleLabel"), "Dismiss");
        // The count begins at zero and the button is off until something is chosen.
        EXPECT_FALSE(isEnabled(view, "m_fireBtn"));
        type(view, "3");
        picture("FireSoldierView");
        tap(view, "m_fireBtn");
        sayYes();
        EXPECT_EQ(server.sent(key).at(0)["num"], "3");
        EXPECT_EQ(popups(), 0);
    }
}

TEST_F(TrainingViews, ADismissalNeverAsksForMoreThanAreThere)
{
    auto* view = show(FireSoldierView::create(&soldiers("107001")));
    type(view, "9999");
    EXPECT_EQ(count(view), "37");
    tap(view, "m_fireBtn");
    // The soldiers vanish while the question is open. The count follows down to 0, and a yes to 37
    // must not send anything.
    soldiers("107001").free = 0;
    post(ArmyController::armyNumChange);
    EXPECT_EQ(count(view), "0");
    sayYes();
    EXPECT_TRUE(server.sent("army.fire").empty());

    // With none left, neither the slider nor the plus button may lift the count above 0.
    view = show(FireSoldierView::create(&soldiers("107001")));
    touch(findIn<CCSliderBar>(view));
    tap(view, "m_addBtn");
    EXPECT_EQ(count(view), "0");
    touch({320, 100});
    EXPECT_EQ(popups(), 0);
}

TEST_F(TrainingViews, TheDetailsDismissAndThePageBelowShowsWhatIsLeft)
{
    auto* view = openPanel<ProductionSoldiersView_New>(barracks);
    tap(view->getCurShowCell(), "m_infoBtn");
    auto* details = top<SoldierInfoView>();
    ASSERT_TRUE(details);
    picture("details");
    EXPECT_EQ(text(details, "m_fightValue"), "2.0");
    tap(details, "m_jieguSp");
    type(details, "7");
    picture("details-dismissal");
    tap(details, "m_okBtn");
    sayYes();
    EXPECT_EQ(server.sent("army.fire").at(0)["num"], "7");
    // The new number comes from the reply, 37 - 7 = 30, and has to reach both the details and the
    // page below them.
    reply("army.fire", R"({"id": "107001", "free": 30})");
    EXPECT_EQ(text(details, "m_numValue"), "30");
    touch({320, 40});
    ASSERT_EQ(top(), view);
    EXPECT_EQ(text(view->getCurShowCell(), "m_numValueTxt"), "30");
    tap(view->getCurShowCell(), "m_jieguSp");
    EXPECT_TRUE(top<FireSoldierView>());

    closeAll();
    details = openPanel<SoldierInfoView>(&traps("107900"), workshop);
    EXPECT_FALSE(node(details, "m_speedNode")->isVisible());
}
