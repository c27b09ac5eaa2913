/*
 * Walks a new account through the tutorial and strays from it at chosen steps: by logging in anew,
 * leaving the city, building ahead, keeping the builder busy or losing the line. Typically a test
 * calls follow() until step() is the wanted id, interferes, then follows on to a later id and
 * checks buildings, orders sent or steps passed. m_steps collects the ids for such checks and for
 * failure messages. The limit of 300 touches in follow() counts over a whole test, not over one
 * step.
 */
#include "play/Tutorial.h"

#include "Net/LogInData.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/SceneController.h"
#include "kit/Ask.h"
#include "kit/Listener.h"
#include "model/FunBuildInfo.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/ResourceTile.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/hud/UIComponent.h"

#include <set>

using testing::HasSubstr;
using testing::Not;

TEST_F(Tutorial, ANewPlayerIsLedToHisFirstMarchAndComesBackWhereHeLeft)
{
    const Listener end({GuideController::guideEnd});
    // While he has a goal, in the middle of a popup, on a building's ring, with an order given whose goal is
    // not set yet, and before the way to the map
    std::set<std::string> restarts{"3900091", "3900140", "3900152", "3900180", "3900200", "3900250"};
    while (end.heard.empty())
    {
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
        // erase() returns 1 only the first time, so a step that comes again after the log-in
        // causes no second one. What is left in the set at the end was never reached.
        if (restarts.erase(step()) > 0)
            logInAgain();
        if (step() == "3900092") // his goal leaves him time to look round, and what he opens stays open
            UIComponent::getInstance()->onShowHelperView();
    }
    EXPECT_TRUE(restarts.empty()) << m_steps;
    for (const int type : {FunBuildController::farm, FunBuildController::barracks})
        EXPECT_EQ(FunBuildController::getInstance()->getBuildNumByTypeLevel(type, 1), 1) << type;
    EXPECT_GT(ArmyController::getInstance()->getArmyNumByType("107000"), 310);
    // Six log-ins on the way must not have sent the march twice.
    EXPECT_EQ(server.sent("world.march").size(), 1u);
    EXPECT_FALSE(guide()->hasGuide());
}

TEST_F(Tutorial, WhoLooksRoundWhileFriendsMarchInIsLedOn)
{
    while (step() != "3900020")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    Node* button = node(UIComponent::getInstance(), "m_worldBtn"); // asks for barracks first
    touch(button);
    pass(2500ms);
    EXPECT_FALSE(top()) << "a banner tells of them first";
    touch(button);
    EXPECT_TRUE(top());
    closeAll();

    // A letter may lead him to the map, where no show ends.
    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    await([] { return map() && map()->isRunning(); });
    while (step() != "3900060")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    closeAll();
    SceneController::getInstance()->gotoScene(SceneController::sceneCity);
    await([] { return city(); });
    while (step() != "3900080")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
}

TEST_F(Tutorial, WhoBuildsHisBarracksAheadOfItIsNotAskedForThemAgain)
{
    constexpr int otherLot = 10;
    while (step() != "3900091")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    // The farm is ordered. An open page holds back what follows it.
    openPanel<BuildCreateView>(otherLot);
    // 415000040 joins item 415000 and lot 40, the pair that the build.create order further down
    // also names. Both conditions are awaited: the step shows that the tutorial has moved on, idle
    // that the farm is no longer being built.
    await([] { return step() == "3900092" && record(415000040).state == FunBuildInfo::idle; });
    ASSERT_TRUE(FunBuildController::getInstance()->startOpenFunBuild(FunBuildController::barracks, otherLot,
                                                                     0, false, 0, 0));
    pass(1s);
    closeAll();

    m_steps.clear();
    while (step() != "3900170")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    EXPECT_THAT(m_steps, Not(HasSubstr("3900120"))) << "the lot for the barracks";
    EXPECT_EQ(FunBuildController::getInstance()->getBuildNumByTypeLevel(FunBuildController::barracks, 1), 1);
}

TEST_F(Tutorial, WhoseBuilderIsBusyMayHaveHisBarracksBuiltForGold)
{
    auto* buildings = FunBuildController::getInstance();
    while (step() != "3900140")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    // The builder is taken before the step is obeyed, so the touch in follow() meets a busy one
    // and builds no barracks.
    ASSERT_TRUE(buildings->startUpFunBuild(400000000, 0, false, 0));
    pass(1s);
    ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    ASSERT_EQ(buildings->getBuildNumByType(FunBuildController::barracks), 0);
    closeAll(1s);
    EXPECT_FALSE(guide()->isInTutorial()) << "the back key is his again";

    Server::changesPlayer(R"({"user": {"gold": 5000}})");
    GlobalData::shared()->playerInfo.gold = 5000;
    ASSERT_TRUE(buildings->startOpenFunBuild(FunBuildController::barracks, 9, 500, false, 0, 0));
    while (step() != "3900170")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
}

namespace
{
class TutorialOnABadLine : public Tutorial
{
protected:
    /** The line is cut while the step waits for the answer of the button's order. */
    void cutsLine(const std::string& button, const std::string& waiting, const std::string& command,
                  const std::string& carriedOut = "")
    {
        while (step() != button)
            ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
        // Held before the button's step is obeyed; otherwise the answer could arrive and the
        // waiting step be passed at once.
        Server::holds(command);
        while (step() != waiting)
            ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
        Server::loses(command);
        // With carriedOut the same command is put to the server directly, so it has happened there
        // although the game's own order got no answer. Left empty, the order is simply gone.
        if (!carriedOut.empty())
            askServer(command, carriedOut);
        Server::dropsLine();
    }

    // Returns as soon as the step is no longer the waiting one, wherever that leads; cutsLine()
    // follows to the button again if it is called once more.
    void losesOrder(const std::string& button, const std::string& waiting, const std::string& command)
    {
        ASSERT_NO_FATAL_FAILURE(cutsLine(button, waiting, command));
        await([&] { return step() != waiting; });
    }
};
} // namespace

TEST_F(TutorialOnABadLine, AnOrderThatWasCarriedOutIsNotAskedForAgain)
{
    const Listener news({LogInData::renewed});
    ASSERT_NO_FATAL_FAILURE(
        cutsLine("3900080", "3900090", "build.create", R"({"itemId": "415000", "pos": 40, "gold": 0})"));
    // What he opens meanwhile isn't talked over.
    openPanel<BuildCreateView>(10);
    // Once the fresh data have been heard, a step that still stands at 3900090 is held there by
    // the open page and not by old data.
    await([&] { return !news.heard.empty(); });
    pass(2s);
    EXPECT_EQ(step(), "3900090");
    closeAll();
    await([] { return step() != "3900090"; });
    EXPECT_THAT(step(), testing::AnyOf("3900091", "3900092"));
}

TEST_F(TutorialOnABadLine, AnOrderThatWasLostIsAskedForAgain)
{
    // The order that is asked for again can be lost as well: 3900080 leads to 3900090, the line is
    // cut, and the second round starts from 3900080 once more.
    for (int losses = 0; losses < 2; ++losses)
        ASSERT_NO_FATAL_FAILURE(losesOrder("3900080", "3900090", "build.create"));
    for (int losses = 0; losses < 2; ++losses)
        ASSERT_NO_FATAL_FAILURE(losesOrder("3900236", "3900237", "build.set_lock_state"));
    while (step() != "3900290")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    EXPECT_EQ(FunBuildController::getInstance()->getBuildNumByTypeLevel(FunBuildController::barracks, 1), 1);
    EXPECT_EQ(server.sent("world.march").size(), 1u);
}

TEST_F(Tutorial, WhoOpensTheFieldAnewPressesItsButtonUnaided)
{
    while (step() != "3900260")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    await([] { return guide()->m_targetNode != nullptr; });
    map()->openTilePanel(at(farm)); // the tap came before the arrow, whose cover would have taken it
    pass(2s);
    EXPECT_EQ(step(), "3900270") << "the button that it pointed at has gone";
    pass(5s);
    // Touches the button itself instead of calling obey(), which would look for m_targetNode
    // first.
    touch(findIn<ResourceTile>(scene())->getNodeByType(""));
    while (step() != "3900290")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    EXPECT_EQ(server.sent("world.march").size(), 1u);
}
