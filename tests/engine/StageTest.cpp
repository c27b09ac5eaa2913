/*
 * Runs whole frames of the director over a scene of recording nodes and checks which steps happen,
 * and in what order. Nodes, posted functions and the end-of-frame hook write words to one list,
 * which frame() empties before the frame and returns after it. The last test draws into an
 * offscreen surface and reads the pixels.
 */
#include "engine/action/CallActions.h"
#include "engine/base/GLThread.h"
#include "engine/director/Director.h"
#include "engine/director/Scheduler.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "engine/platform/View.h"
#include "engine/platform/desktop/DesktopSurface.h"

#include <gmock/gmock.h>

#include <functional>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
// Stands outside the classes so that lambdas without captures and a node's destructor can write to
// it.
std::vector<std::string> calls;

class Actor : public Node
{
public:
    ~Actor() override { calls.push_back("end"); }
    void tick(float) { calls.push_back("tick"); }
    void act() { calls.push_back("act"); }
    void update(float) override { calls.push_back("update"); }
};

class StageTest : public testing::Test
{
protected:
    void SetUp() override
    {
        calls.clear();
        hookBefore = director.setEndOfFrameHook(nullptr);
        director.runWithScene(scene);
    }
    void TearDown() override
    {
        director.setEndOfFrameHook(hookBefore);
        director.end();
        // end() takes effect in the next pass of the loop, so one more runs, with no time passing,
        // before the scene is released.
        director.mainLoop(0);
        EXPECT_TRUE(director.hasEnded());
        scene->release();
        calls.clear();
    }
    std::vector<std::string> frame(float seconds = 0.1f)
    {
        calls.clear();
        director.mainLoop(seconds);
        return calls;
    }

    Director& director = *Director::shared();
    Director::Hook hookBefore = nullptr;
    Scene* scene = new Scene;
};
} // namespace

TEST_F(StageTest, AFrameRunsItsStepsInOrder)
{
    auto* actor = new Actor;
    scene->addChild(actor);
    actor->release();
    actor->runAction(VoidCallback::create(actor, &Actor::act));
    actor->schedule(&Actor::tick);
    actor->scheduleUpdate();
    GLThread::post([] { calls.push_back("posted"); });
    (new Actor)->autorelease();
    director.setEndOfFrameHook([] { calls.push_back("hook"); });
    // "end" comes from the second actor, which nobody but the pool holds: it goes when the pool is
    // emptied, after the actions and before the hook.
    EXPECT_THAT(frame(), ElementsAre("posted", "update", "tick", "act", "end", "hook"));
}

TEST_F(StageTest, ANodesTimersRunOnStageOnlyAndNeverKeepItAlive)
{
    auto* actor = new Actor;
    actor->schedule(&Actor::tick, 0.2f);
    actor->scheduleUpdate();
    EXPECT_THAT(frame(5), IsEmpty());

    scene->addChild(actor);
    EXPECT_THAT(frame(), ElementsAre("update"));
    // What has passed of an interval counts after the return.
    scene->removeChild(actor, false);
    // Removal without cleanup keeps the timer and the 0.1 s it has gathered, while the 5 s off
    // stage do not count. Back on stage, 0.1 s more completes the 0.2, and being invisible makes
    // no difference.
    EXPECT_THAT(frame(5), IsEmpty());
    scene->addChild(actor);
    actor->setVisible(false);
    EXPECT_THAT(frame(), ElementsAre("update", "tick"));

    scene->removeChild(actor, true);
    scene->addChild(actor);
    EXPECT_THAT(frame(5), IsEmpty());

    scene->removeChild(actor, false);
    actor->schedule(&Actor::tick);
    actor->release();
    EXPECT_THAT(calls, ElementsAre("end"));
    EXPECT_THAT(frame(), IsEmpty());
}

TEST_F(StageTest, ANodeOffStageMayHaveATimerOfTheSchedulersOwn)
{
    auto* actor = new Actor;
    actor->scheduleUpdate();
    Scheduler::shared()->schedule(&Actor::tick, actor, 0);
    EXPECT_THAT(frame(), ElementsAre("tick"));
    // Unlike a timer set through the node, this registration keeps its target, so it has to go
    // first for the release to end the actor.
    Scheduler::shared()->unscheduleAll(actor);
    actor->release();
}

TEST_F(StageTest, PauseStopsTimersAndActionsButNotTheFrames)
{
    auto* actor = new Actor;
    scene->addChild(actor);
    actor->release();
    actor->scheduleUpdate();
    director.pause();
    actor->runAction(VoidCallback::create(actor, &Actor::act));
    GLThread::post([] { calls.push_back("posted"); });
    const unsigned frames = director.getTotalFrames();
    EXPECT_THAT(frame(), ElementsAre("posted"));
    EXPECT_EQ(director.getTotalFrames(), frames + 1);
    director.resume();
    EXPECT_THAT(frame(), ElementsAre("update", "act"));

    // Stopping goes further than pausing: the frame does nothing at all, and the posted function
    // waits until the animation starts again.
    director.stopAnimation();
    GLThread::post([] { calls.push_back("posted"); });
    EXPECT_THAT(frame(), IsEmpty());
    director.startAnimation();
    EXPECT_THAT(frame(), ElementsAre("posted", "update"));
}

TEST_F(StageTest, WithASurfaceTheFrameIsDrawnAndVisitingCanStop)
{
    const auto surface = DesktopSurface::createOffscreen(64, 96);
    ASSERT_TRUE(surface && surface->makeCurrent());
    View::shared()->setFrameSize(64, 96);
    director.setOpenGLView(View::shared());
    director.setGLDefaultValues();
    scene->addChild(LayerColor::create({255, 0, 0, 255}, 320, 960));
    EXPECT_EQ(director.getWinSize(), Size(640, 960));
    const auto pixel = [&](int x)
    {
        const auto pixels = surface->readPixels();
        return std::vector<int>(&pixels[x * 4], &pixels[x * 4 + 3]);
    };
    frame();
    EXPECT_EQ(director.getDrawCalls(), 1u);
    // The 640 by 960 design is shown on 64 by 96 pixels, a tenth of the size. The red layer, 320
    // wide, covers columns 0 to 31, so column 10 is red and column 50 keeps the black background.
    EXPECT_THAT(pixel(10), ElementsAre(255, 0, 0));
    EXPECT_THAT(pixel(50), ElementsAre(0, 0, 0));
    director.setVisitingScene(false);
    frame();
    EXPECT_THAT(pixel(10), ElementsAre(0, 0, 0));
    director.setVisitingScene(true);
    // Director and view are shared by the process, so the surface's settings are taken back before
    // the next test.
    director.setOpenGLView(nullptr);
    View::shared()->setFrameSize(0, 0);
}
