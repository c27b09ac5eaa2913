/*
 * Exercises the tutorial's controller: how it moves from step to step, which steps it passes over,
 * and what it keeps for the next session. The tests enter steps directly or post actions through
 * after(), and begun() plays a restart of the program. Most look at the id of the current step,
 * where an empty id means that none is active. Progress is stored outside the controller, so it
 * survives when begun() makes a new one.
 */
#include "controller/FunctionOpenController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/TargetGuideDianceController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Listener.h"
#include "kit/WithRows.h"
#include "model/GuideInfo.h"
#include "model/PlotInfo.h"
#include "scene/SceneTransition.h"
#include "view/guide/GuideView.h"
#include "view/popup/lord/UserUpgradeView.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
class GuideSteps : public WithRows
{
protected:
    void SetUp() override
    {
        WithRows::SetUp();
        // The tests share this one table and use different parts of it. The attribute next names
        // the successor, area or cartoon the action that ends a step, and goto the step at which a
        // later session begins once a marked step was entered. Steps 13 and 14 lead to each other
        // on purpose.
        table("guide", R"(
            <s id="3080100" rid="3200010" next="2" area="MC_9"/><s id="3010100" rid="20"/>
            <s id="2" rid="3200020" next="3" area="LI_423000" cartoon="fly" mark="1" goto="3080100"/>
            <s id="3" rid="30" explanation="why"/>
            <s id="3073700" rid="40" next="3"/><s id="3073900" rid="50" next="2"/>
            <s id="3400081" rid="60"/><s id="3400032" rid="70"/><s id="3400022" rid="80"/>
            <s id="7" rid="90" open="0" para1="415003"/><s id="8" rid="100" open="1" para1="415003"/>
            <s id="9" rid="110" area="LD_btn" next="2"/>
            <s id="10" rid="120" area="MC_40" next="11"/><s id="11" rid="130" area="LI_415000" next="12"/>
            <s id="12" rid="140" tar="build_415000_1_1"/>
            <s id="13" rid="150" next="14"/><s id="14" rid="160" next="13"/>
            <s id="15" rid="170" next="9"/>)");
        madeUp({"why"});
        LocalController::shared()->getDebugConfig()->skip = false;
        player().uid = "u1";
        player().level = 1;
        player().exp = 0;
    }
    static GuideController* guide() { return GuideController::share(); }
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
    static std::string step() { return guide()->getCurGuideID(); }
    // Posting is done at once, so the step returned is the one that the action has led to.
    static std::string after(const char* action)
    {
        post(GuideController::guideIndexChange, action);
        return step();
    }
    // The old controller is thrown away and a new one reads the stored progress, as after a
    // restart. Callers set exp and the debug flags beforehand, since start() decides by them.
    static std::string begun()
    {
        GuideController::purgeData();
        guide()->initGuide();
        guide()->start();
        return step();
    }
};
} // namespace

TEST_F(GuideSteps, ANewPlayerIsLedToTheEndWhereHisNewLevelWaits)
{
    const Listener end({GuideController::guideEnd});
    EXPECT_EQ(begun(), "3080100");
    EXPECT_TRUE(guide()->isInNewGuide());
    // The item comes from the step ahead: the successor of 3080100 is step 2, whose area is
    // LI_423000.
    EXPECT_EQ(guide()->getWillBuildItemId(), 423000);
    // The popup is handed over now and must be held back until the last step is over; the count of
    // popups is 0 before and 1 after.
    guide()->addLevelUpPop(createWith<UserUpgradeView>(&PopupBaseView::init));
    // Neither a foreign action nor an empty one may move the step on.
    EXPECT_EQ(after("MC_10"), "3080100");
    EXPECT_EQ(after(""), "3080100");
    EXPECT_EQ(after("MC_9"), "2");
    EXPECT_EQ(after("fly"), "3");
    EXPECT_FALSE(guide()->isInNewGuide());
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(end.heard, IsEmpty());

    EXPECT_EQ(after("why"), "");
    EXPECT_THAT(end.heard, SizeIs(1));
    EXPECT_EQ(popups(), 1);
    EXPECT_EQ(UserDefaults::shared()->getText("Guide_Fake"), "end");
    std::vector<std::string> records;
    for (const Received& record : server.sent("stat.tt"))
        records.push_back(record["id"]);
    // The last three are the rids of the steps passed, each plus 2: 3200010 gives 3200012 and 30
    // gives 32.
    EXPECT_THAT(records, ElementsAre("1110", "3200012", "3200022", "32"));
}

TEST_F(GuideSteps, APlayerResumesWhereHisLastMarkedStepLeads)
{
    DebugConfig* config = LocalController::shared()->getDebugConfig();
    // With this flag a new player begins at 3010100 instead of 3080100.
    config->skip_begin = true;
    EXPECT_EQ(begun(), "3010100");
    player().exp = 5;
    EXPECT_EQ(begun(), "");
    guide()->setGuide("2");
    // Step 2 is marked and its goto is 3080100, so the next start begins there although exp is no
    // longer 0.
    guide()->next();
    EXPECT_EQ(begun(), "3080100");
    // The flag wins over the stored step.
    config->skip = true;
    EXPECT_EQ(begun(), "");
}

TEST_F(GuideSteps, SomeStepsGiveWayToOthers)
{
    // Each pair holds the step asked for and the one entered. 3400022 yields nothing until its
    // function is opened below, 9 gives way to its successor 2, and 2100103 is not in the table.
    for (const auto& [asked, entered] :
         {std::pair("3400081", "3400032"), {"3400022", ""}, {"3", "3"}, {"9", "2"}, {"2100103", ""}})
    {
        guide()->setGuide(asked);
        EXPECT_EQ(step(), entered) << asked;
    }
    FunctionOpenController::share()->openFunction("stamina_speedup");
    guide()->setGuide("3400022");
    EXPECT_EQ(step(), "3400022");
    guide()->setGuide("3073700");
    // This action leads to 2, the successor of 3073900, and not to 3, which the row of 3073700
    // names.
    EXPECT_EQ(after("BU_424000_cd"), "2");

    const Listener end({GuideController::guideEnd});
    TargetGuideDianceController::getInstance()->m_guideId = "2";
    guide()->setGuide("");
    EXPECT_TRUE(guide()->isInNewGuide());
    EXPECT_THAT(end.heard, IsEmpty()) << "a goal is still to be reached";
    // The controller of goals is shared, so a goal left behind would keep later tests from seeing
    // the end.
    TargetGuideDianceController::getInstance()->m_guideId.clear();
}

TEST_F(GuideSteps, WhatTheCityTakesNoMoreOfIsNotAskedForAgain)
{
    // The limit is read from the table. As long as fewer are built, step 10 may lead to step 11,
    // which asks for one more.
    const int allowed = rowOf("415000")->getInt("num");
    for (int built = 0; built < allowed; ++built)
    {
        guide()->setGuide("10");
        EXPECT_EQ(step(), "10") << built << " of " << allowed;
        // Another step is entered in between, so that the next round really has to enter step 10
        // again.
        guide()->setGuide("3");
        GlobalData::shared()->buildingMap[415000026 + built].type = 415000;
    }
    // At the limit steps 10 and 11 are both passed over, and step 12, which has a goal, becomes
    // the one that is watched.
    guide()->setGuide("10");
    EXPECT_EQ(TargetGuideDianceController::getInstance()->m_guideId, "12") << "its goal";
    TargetGuideDianceController::purgeData();
}

TEST_F(GuideSteps, AStepEndsWithItsLastTapOrWhenItsTargetIsGone)
{
    guide()->setGuide("3080100");
    // Two taps are needed: the first leaves the step, the second ends it.
    guide()->m_clickCount = 2;
    guide()->doClickCount();
    EXPECT_EQ(step(), "3080100");
    guide()->doClickCount();
    EXPECT_EQ(step(), "2");

    guide()->setGuide("");
    pass(100ms); // nobody looks for a target any more
    guide()->setGuide("3");
    Node* panel = Node::create();
    scene()->addChild(panel);
    // The target sits inside a panel, and later the panel alone is hidden. The target itself stays
    // visible, so the controller has to look at its parents too.
    guide()->m_targetNode = Node::create();
    panel->addChild(guide()->m_targetNode);
    guide()->setGView(GuideView::create());
    // Set by hand to show that a running step leaves it alone and that the end of the tutorial
    // turns it on again.
    PopupViewController::getInstance()->m_canShowPushPop = false;
    pass(1s);
    EXPECT_EQ(step(), "3");
    EXPECT_FALSE(PopupViewController::getInstance()->m_canShowPushPop);
    panel->setVisible(false);
    pass(1s);
    EXPECT_EQ(step(), "");
    EXPECT_FALSE(guide()->hasGuide());
    EXPECT_TRUE(PopupViewController::getInstance()->m_canShowPushPop);
}

TEST_F(GuideSteps, OnlyTheFirstBuildingToReachALevelOpensAStep)
{
    player().exp = 5;
    open<PopupBaseView>();
    // The rows wait for 415003, that is type 415000 at level 3. Level 2 opens nothing; the first
    // building at level 3 opens step 8, whose open is 1, and closes the popup. A second one at
    // that level opens nothing.
    guide()->buildingUpdate(has(415000, 30, 2).itemId);
    EXPECT_EQ(step(), "");
    guide()->buildingUpdate(has(415000, 31, 3).itemId);
    EXPECT_EQ(step(), "8");
    EXPECT_EQ(popups(), 0);
    guide()->next();
    guide()->buildingUpdate(has(415000, 30, 3).itemId);
    EXPECT_EQ(step(), "");
}

TEST_F(GuideSteps, ALogOutEndsTheStepsThatRunAndThatWait)
{
    guide()->setGuide("3080100");
    PopupBaseView* popup = open<PopupBaseView>();
    // The open popup makes step 2 wait. Removing the popup after the log out would let it in if
    // the purge had not dropped it.
    guide()->willGuide("2");
    GuideController::purgeData();
    PopupViewController::getInstance()->removePopupView(popup);
    pass(1s);
    EXPECT_EQ(after("MC_9"), "");
    // Step 2 is marked, so entering it would have left a trace under this key.
    EXPECT_EQ(UserDefaults::shared()->getText("u1guideStep"), "") << "the step that waited was entered";
}

TEST_F(GuideSteps, AStepWaitsUntilTheOldSceneHasGone)
{
    SceneTransition::createTransition(SceneController::sceneWorld, false, true, true, -1, MapType::normal)
        ->start();
    guide()->addLevelUpPop(UserUpgradeView::create());
    guide()->setGuide("");
    EXPECT_EQ(popups(), 0) << "the new level would go with the old scene";
    // The change of scenes is still running, so the step is kept waiting; it is entered once the
    // change has been abandoned.
    guide()->willGuide("3080100");
    EXPECT_EQ(step(), "");
    SceneTransition::abandon();
    pass(200ms);
    EXPECT_EQ(step(), "3080100");
}

TEST_F(GuideSteps, ATableThatLeadsInACircleHoldsNothingUp)
{
    guide()->setGuide("13");
    // The question is answered by following the successors. 13 and 14 lead to each other, so the
    // search has to notice the circle; from 15 it comes to 9, whose area LD_btn settles it.
    EXPECT_FALSE(guide()->willPointAtDragonPanel());
    guide()->setGuide("15");
    EXPECT_TRUE(guide()->willPointAtDragonPanel());
}

TEST_F(GuideSteps, RowsAreReadAsStepsAndPlots)
{
    GuideInfo info;
    // A number is read up to the first character that does not fit, so "12x" gives 12. An enforce
    // of "0" counts as set.
    info.parse(serverData(R"({"id": "3", "plot": "12x", "enforce": "0"})"));
    EXPECT_EQ(info.plot, 12);
    EXPECT_TRUE(info.enforce);
    PlotInfo plot;
    plot.parse(nullptr);
    // Empty parts between or behind the bars are dropped, and a field that is missing leaves its
    // list empty.
    plot.parse(serverData(R"({"figure": "a||b|", "seat": "1"})"));
    EXPECT_THAT(plot.figures, ElementsAre("a", "b"));
    EXPECT_THAT(plot.seats, ElementsAre("1"));
    EXPECT_THAT(plot.names, IsEmpty());
}
