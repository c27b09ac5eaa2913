/*
 * Lays the tutorial over the head-up display and checks what a finger can reach while a step runs.
 * Each test writes a small table of steps, enters one with setGuide(), lets time pass and then
 * taps; the results are read from the current step and from the actions that the display's buttons
 * post. The recurring rule is that a step may hold the screen only while it can still be
 * fulfilled, and that it must not block dialogs that end the session. The controllers are shared
 * by all tests, so SetUp() clears the tutorial first.
 */
#include "Ext/CC_ITOA.h"
#include "controller/FreeBuffController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/TargetGuideDianceController.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/WithRows.h"
#include "scene/SceneTransition.h"
#include "scene/cropscene/HelperBtnView.h"
#include "view/guide/GuideView.h"
#include "view/guide/TargetGuideDianceView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/guide/FunctionOpenTips.h"
#include "view/popup/guide/GuideShowBtn.h"
#include "view/popup/guide/HelperAniCCB.h"
#include "view/popup/hud/UIComponent.h"

using testing::IsEmpty;
using testing::SizeIs;

namespace
{
/** The guide over the head-up display. */
class GuideOverlay : public WithRows
{
protected:
    void SetUp() override
    {
        WithRows::SetUp();
        // With skip set no step would be entered at start().
        LocalController::shared()->getDebugConfig()->skip = false;
        GlobalData::shared()->playerInfo.uid = "u1";
        // An exp of 0 marks a new player, whom start() would lead to the beginning of the
        // tutorial.
        GlobalData::shared()->playerInfo.exp = 5;
        guide()->clearGuideData();
        SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
        SceneController::getInstance()->addGUI();
        hud = UIComponent::getInstance();
    }
    static GuideController* guide() { return GuideController::share(); }
    static std::string step() { return guide()->getCurGuideID(); }
    /** What a finger on the display's buttons tells. */
    std::vector<std::string> reachesButtons()
    {
        // The listener hears what is posted from here on. An empty result means that the tutorial
        // kept the tap for itself, one entry that the mail button got it. Whatever the tap opened
        // is closed again, so the next call starts with a free screen.
        const Listener pressed({GuideController::guideIndexChange});
        touch(hud->getNodeByIndex("UI_mail"));
        closeAll();
        return pressed.heard;
    }

    /** Nothing comes of a tap on it, like on a button that is refused. */
    void showFreeBuff()
    {
        FreeBuffController::getInstance()->m_freeBuffTime = 1000;
        // A step with the area UI_freebuff finds its target only while this node is visible.
        node(hud, "m_freeBuffNode")->setVisible(true);
    }
    std::string shownGoal() { return text(findIn<TargetGuideDianceView>(hud), "m_numTxt"); }

    UIComponent* hud = nullptr;
};
} // namespace

TEST_F(GuideOverlay, EveryTapActsOnWhatAnEnforcedStepPointsAt)
{
    table("guide", R"(<s id="1" rid="10" area="UI_mail" enforce="1" arrow="2" areatype="2" next="2"/>
                      <s id="2" rid="20" lag="2.5" next="3"/><s id="3" rid="30"/>)");
    guide()->setGuide("1");
    pass(300ms);
    picture("guide-points");
    // The back key must not get past an enforced step and open a popup.
    KeyDispatcher::shared()->backClicked();
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
    // The tap is far from the mail button and still counts as a tap on it, which ends step 1.
    touch({320, 700});
    pass(100ms);
    EXPECT_EQ(step(), "2");
    // About 2.1 s of the lag of 2.5 s have passed after this, so step 2 still runs and still
    // swallows taps. The 600 ms below bring it to 2.7 s and to step 3.
    closeAll(2s);
    EXPECT_EQ(step(), "2");
    EXPECT_THAT(reachesButtons(), IsEmpty());
    pass(600ms);
    EXPECT_EQ(step(), "3");
}

TEST_F(GuideOverlay, WhateverAStepWaitsForThePlayerGetsTheScreenBack)
{
    table("guide",
          R"(<s id="1" rid="10" area="UI_nothing" enforce="1"/><s id="2" rid="20" cartoon="followmarch"/>
                      <s id="3" rid="30" ccb="GuidBuilding" explanation="30"/>
                      <s id="4" rid="40" area="UI_freebuff" enforce="1" arrow="1"/>
                      <s id="5" rid="50" area="UI_freebuff" enforce="1" arrow="1"/>)");
    madeUp({"30"});
    showFreeBuff();
    // Five ways to get stuck: a target that does not exist, a cartoon that nobody reports as
    // finished, an explanation that is not ended, a button that does nothing when tapped, and one
    // without any size. Each id comes with the time after which the screen must be free again. The
    // step itself stays current; it just stops taking the taps.
    for (const auto& [id, patience] : {std::pair("1", 6s), {"2", 31s}, {"3", 31s}, {"4", 7s}, {"5", 31s}})
    {
        // The id is a plain char pointer, so one side has to be a std::string for the texts to be
        // compared and not their addresses.
        if (id == std::string("5"))
            node(hud, "m_freeBuffNode")->setContentSize({}); // too small for a finger
        guide()->setGuide(id);
        pass(200ms);
        // In step 4 this tap reaches the button without any effect, so the shorter patience of 7 s
        // applies to it.
        touch({320, 700});
        EXPECT_THAT(reachesButtons(), IsEmpty()) << id;
        pass(patience);
        EXPECT_THAT(reachesButtons(), SizeIs(1)) << id;
        EXPECT_EQ(step(), id);
    }
}

TEST_F(GuideOverlay, WhoTapsSlowlyStillComesToTheLastOfCountedTaps)
{
    table("guide", R"(<s id="1" rid="10" area="UI_freebuff" enforce="1" arrow="1" clickCount="2" next="2"/>
                      <s id="2" rid="20"/>)");
    showFreeBuff();
    guide()->setGuide("1");
    for (const char* following : {"1", "2"})
    {
        // Ten seconds before each tap are more than the 7 s after which a fruitless tap gives up
        // the screen in the test above. The first tap must still be counted, leaving step 1, and
        // the second must lead to step 2.
        pass(10s);
        touch({320, 700});
        pass(100ms);
        EXPECT_EQ(step(), following);
    }
}

TEST_F(GuideOverlay, WhoReadsSlowlyStillActsOnWhatItPointsAt)
{
    table("guide",
          R"(<s id="1" rid="10" ccbex="GuideShowBtn" area="GuideShowBtn_CostBtn" enforce="1" next="2"/>
                      <s id="2" rid="20"/>)");
    guide()->setGuide("1");
    // This is longer than the 31 s that other steps wait, but here the target is present, so the
    // step goes on pointing at it and the tap still acts on it.
    pass(40s);
    EXPECT_EQ(step(), "1");
    touch({320, 60});
    pass(1s);
    EXPECT_EQ(step(), "2");
}

TEST_F(GuideOverlay, NeitherAStepNorAChangeOfScenesCoversTheEndOfTheSession)
{
    table(
        "guide",
        R"(<s id="1" rid="10" lag="9"/><s id="2" rid="20" plot="101"/><s id="3" rid="30" area="UI_mail" enforce="1"/>
                      <s id="4" rid="40" lag="9"/><p id="101" name="a" content="3900501" figure="guide_woman"/>)");
    // Every farewell is tried in three states: during a lag, while somebody speaks, and while an
    // enforced step points at a button.
    for (const char* farewell : {"user.same", "push.user.off", "push.user.gm.off"})
    {
        for (const char* id : {"1", "2", "3"})
        {
            SCOPED_TRACE(std::string(farewell) + " in step " + id);
            guide()->setGuide(id);
            // Step 1 has a lag of 9 s, so it is still running when the farewell arrives.
            pass(1500ms);
            // The change of scenes is prepared just before the farewell, so that both compete for
            // the top of the screen.
            SceneTransition::createTransition(SceneController::sceneWorld, true, false, true, -1,
                                              MapType::normal);
            server.pushes(farewell, "{}");
            auto* goodbye = top<YesNoDialog>();
            ASSERT_TRUE(goodbye);
            guide()->setGuide("4");           // as the late answer to an order does
            goodbye->setYesCallback(nullptr); // there are more
            // Without callbacks the button merely closes the dialog, and the test can go on to its
            // next round.
            goodbye->setCloseCallback(nullptr);
            touch(node(goodbye, "m_btnOk"));
            EXPECT_FALSE(top());
            // A director that is still paused would let no time pass in the next round.
            Director::shared()->resume();
            closeAll();
        }
    }
}

TEST_F(GuideOverlay, AStepThatFindsItsTargetLateLeavesTheFarewellOfAStoppedServerFree)
{
    table("guide", R"(<s id="1" rid="10" area="UI_freebuff" enforce="1" arrow="1"/>)");
    guide()->setGuide("1");
    // The target is still hidden here, so step 1 is looking for it when the dialog opens. It
    // appears afterwards, and the step that now finds it must not catch the tap meant for the
    // dialog.
    server.pushes("push.server.stop", R"({"t": 1})");
    auto* goodbye = top<YesNoDialog>();
    ASSERT_TRUE(goodbye);
    goodbye->setYesCallback(nullptr);
    node(hud, "m_freeBuffNode")->setVisible(true);
    pass(1s);
    touch(node(goodbye, "m_btnOk"));
    EXPECT_FALSE(top());
}

TEST_F(GuideOverlay, WhoSpeaksLeavesTheHelpersProposalsOpen)
{
    table("guide", R"(<s id="1" rid="10" plot="101" next="2"/><s id="2" rid="20" area="MC_40"/>
                      <s id="3" rid="30" area="UI_helper" next="4"/><s id="4" rid="40" plot="101"/>
                      <p id="101" name="a" content="3900501" figure="guide_woman"/>)");
    hud->onShowHelperView();
    auto* helper = findIn<HelperBtnView>(hud);
    ASSERT_TRUE(helper->isVisible());
    // A step in which somebody speaks is entered directly here, and further down as the successor
    // of a step that asked for the helper. The proposals must stay open both times.
    guide()->setGuide("1");
    EXPECT_TRUE(helper->isVisible());

    guide()->setGuide("3");
    // Opening the helper is the action that step 3 waits for, so it leads to step 4, where
    // somebody speaks.
    hud->onShowHelperView(); // as the step asked
    EXPECT_EQ(step(), "4");
    EXPECT_TRUE(helper->isVisible());
}

TEST_F(GuideOverlay, LinesAreReadOneAfterTheOther)
{
    table("guide", R"(<s id="1" rid="10" plot="101" next="2"/><s id="2" rid="20" plot="102" next="3"/>
                      <s id="3" rid="30" tips="103" next="4"/><s id="4" rid="40" explanation="3900401"/>
                      <p id="101" name="a" content="3900501" figure="guide_woman"/>
                      <p id="102" name="a|b" content="3900502|3900503" figure="guide_captain|guide_woman"/>
                      <p id="103" content="3900601" posY="420"/>)");
    guide()->setGuide("1");
    // A spoken line takes no tap during its first second: the one at 0.9 s is ignored, the one at
    // 1.1 s leads on.
    pass(900ms);
    touch({320, 700});
    EXPECT_EQ(step(), "1") << "nobody has read it yet";
    pass(200ms);
    picture("guide-one-speaks");
    touch({320, 700});
    EXPECT_EQ(step(), "2");
    // Step 2 has two speakers, separated by bars in the name, the content and the figure, and
    // needs its own second before a tap counts.
    pass(1100ms);
    picture("guide-two-speak");
    touch({320, 700});
    EXPECT_EQ(step(), "3");
    // A tip has no such wait; it takes the tap after 100 ms.
    pass(100ms);
    picture("guide-tip");
    touch({320, 700});
    EXPECT_EQ(step(), "4");
    pass(100ms);
    picture("guide-explains");
}

TEST_F(GuideOverlay, AGoalLeadsOnWhenItIsReachedAndTheScreenIsFree)
{
    table("guide",
          R"(<s id="1" rid="10" tar="resources_415000_50" tarNext="2" tarGo="415000" tarTxt="3900303"/>
                      <s id="2" rid="20"/>)");
    auto* goals = TargetGuideDianceController::getInstance();
    // This is a reference into the shared data, so assigning to it changes what the goal is
    // measured by.
    int& food = GlobalData::shared()->resourceInfo.food;
    food = 20;
    const Listener end({GuideController::guideEnd});
    guide()->setGuide("1");
    pass(1100ms);
    ASSERT_TRUE(findIn<TargetGuideDianceView>(hud));
    picture("guide-goal");
    EXPECT_EQ(shownGoal(), "20/50");
    // The table has come to its end, but with a goal still open that end is not announced.
    EXPECT_THAT(end.heard, IsEmpty());

    // The goal outlives the program.
    GuideController::purgeData();
    TargetGuideDianceController::purgeData();
    guide()->initGuide();
    guide()->start();
    EXPECT_EQ(goals->m_guideId, "1");

    food = 70;
    pass(1100ms);
    // The display stops at the amount asked for: 70 in stock still reads 50/50.
    EXPECT_EQ(shownGoal(), "50/50");
    // The goal is reached and names step 2 as its successor, but without a city there is nowhere
    // to go on, so no step is entered.
    pass(3s);
    EXPECT_EQ(step(), "") << "the city is not there";
}

TEST_F(GuideOverlay, ItsPopupsLeadOn)
{
    open<FunctionOpenTips>("daily_task");
    touch({320, 60});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);

    // With no wood the price cannot be paid, yet the button must still close the offer, or the
    // tutorial would be stuck behind it.
    GlobalData::shared()->resourceInfo.wood = 0;
    auto* offer = open<GuideShowBtn>();
    const ValueDict* land = rowOf("9985");
    // The expected price is built from the table's row, so the test keeps up with changes of the
    // table.
    const std::string price =
        CC_CMDITOA(land->getInt("wood")) + " wood and " + CC_CMDITOA(land->getInt("food")) + " food";
    EXPECT_THAT(text(offer, "m_contentText"), testing::HasSubstr(price)) << "what the city's table asks for";
    touch(offer->getGuideNode("CostBtn"));
    pass(500ms);
    EXPECT_FALSE(findIn<GuideShowBtn>(static_cast<Node*>(scene()))) << "also when the resources are short";
    closeAll();

    open<HelperAniCCB>();
    touch({320, 60});
    pass(2100ms);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}
