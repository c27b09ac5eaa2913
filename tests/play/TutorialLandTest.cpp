/*
 * Plays the tutorial to the step where land is ordered with tile.open, then disturbs it: the order
 * is lost, carried out without an answer, or its reward is tapped behind another view. The first
 * two tests start from ordersLand(), which leaves step 3900231 current and the order held at the
 * server. They then drive follow() to a later step.
 */
#include "play/Tutorial.h"

#include "Net/LogInData.h"
#include "kit/Ask.h"
#include "kit/Listener.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/events/OpenBigTileReward.h"
#include "view/popup/hud/UIComponent.h"

using testing::HasSubstr;

namespace
{
class TutorialLand : public Tutorial
{
protected:
    /** The server has heard nothing of it yet. */
    void ordersLand()
    {
        while (step() != "3900230")
            ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
        // Held before the touch that leaves 3900230, since that touch sends the order; a later
        // hold could let the answer through.
        Server::holds("tile.open");
        while (step() != "3900231")
            ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    }
};
} // namespace

TEST_F(TutorialLand, WhoseOrderWasLostIsOfferedAgainAndItsEggIsFound)
{
    ASSERT_NO_FATAL_FAILURE(ordersLand());
    EXPECT_FALSE(city()->isListShow()) << "the castle's ring";
    pass(8s);
    EXPECT_EQ(step(), "3900231") << "it goes on without the land";

    Server::loses("tile.open");
    Server::dropsLine();
    await([] { return step() == "3900230"; });
    // Emptied so that 3900232 is only found if it was reached after the order was offered again.
    m_steps.clear();
    while (step() != "3900235")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    EXPECT_THAT(m_steps, HasSubstr("3900232")) << "the egg";
}

TEST_F(TutorialLand, ThatWasOpenedWithoutAnAnswerHoldsNothingUp)
{
    const Listener news({LogInData::renewed});
    ASSERT_NO_FATAL_FAILURE(ordersLand());
    Server::loses("tile.open");
    // Carries the order out directly at the server, while the game still waits for the answer that
    // was lost.
    askServer("tile.open", R"({"pos": 9985, "gold": 0})");
    pass(8s);
    // The data come while an open page holds the offer back.
    openPanel<BuildCreateView>(10);
    wait(70s);
    await([&] { return !news.heard.empty(); });
    closeAll();
    m_steps.clear();
    while (step() != "3071000")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
}

TEST_F(TutorialLand, WhoseEggWasTappedBehindAFlyingRewardIsTakenBeforeAllElse)
{
    UIComponent* hud = UIComponent::getInstance();
    while (step() != "3900232")
        ASSERT_NO_FATAL_FAILURE(follow()) << m_steps;
    // The step can be current before its target is set, and the touch below needs a node.
    await([this] { return guide()->m_targetNode && !findIn<OpenBigTileReward>(scene()); });
    touch(guide()->m_targetNode);
    pass(8s);
    ASSERT_TRUE(findIn<DragonGetUnLockTile>(hud)) << "the land's reward hasn't kept the tap away";

    for (const char* button : {"m_playerBG", "m_helperNode", "m_homeBGNode"})
    {
        tap(hud, button);
        EXPECT_EQ(popups(), 0) << button << ", or the city behind it";
    }
    EXPECT_EQ(step(), "3900232") << "it goes on below the panel";
    touch(findIn<DragonGetUnLockTile>(hud)->getGuideNode(""));
    pass(2s);
    EXPECT_FALSE(findIn<DragonGetUnLockTile>(hud));
    EXPECT_EQ(step(), "3900235");
}
