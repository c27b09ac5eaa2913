/*
 * Puts a large layer under a ZVViewport in a window of 640 x 1136 and checks where the layer ends
 * up when simulated fingers or calls from code move and zoom it. The fixture is also the
 * viewport's touch delegate and writes down the callbacks, so a test can compare both the layer's
 * position and scale and the order of what was reported. Fingers are placed with land(), moved
 * with slide() and taken away with lift(), while pass() and frame() let glides and animations run.
 */
#include "Ext/ZVViewport.h"
#include "engine/action/CallActions.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FloatNear;

namespace
{
// Compares x and y separately, each to within 0.1, which leaves room for rounding in the
// conversions between coordinates.
MATCHER_P2(IsAt, x, y, "")
{
    return std::abs(arg.x - x) < 0.1 && std::abs(arg.y - y) < 0.1;
}

/** A scene of 2000 x 3000 that writes down what its viewport tells it. */
class Viewport : public Screen, public ITouchDelegate
{
protected:
    void SetUp() override
    {
        Screen::SetUp();
        world = Layer::create();
        world->setContentSize({2000, 3000});
        // With the anchor in the lower left corner, the layer's position is that of its corner at
        // any scale, which is what the expected numbers rely on.
        world->setAnchorPoint({0, 0});
        scene()->addChild(world);
        viewport = ZVViewport::create();
        viewport->setViewPortTarget(world);
        viewport->setSceneSize(2000, 3000);
        viewport->setWorldBound({0, 0, 2000, 3000});
        viewport->setZoomLimitationMin(0.5f);
        viewport->setZoomLimitationMax(2);
        viewport->setTouchDelegate(this);
        scene()->addChild(viewport);
        // At scale 1 a window point p now lies over the scene point p + 500, and there is room to
        // move in all directions.
        world->setPosition(-500, -500);
    }

    bool onBeginScroll(const Point&) override { return hear("begin"), true; }
    void onStepScroll(const Point&, const Point&) override { hear("step"); }
    void onEndScroll(const Point&) override { hear("end"); }
    void onSingleTouchEnd(const Point& point) override
    {
        hear("tap");
        tapped = point;
    }
    void onSingleTouchEnd(Touch*) override { hear("tap"); }
    void onEndZoom(float scale) override { settles = scale; }
    void autoMoveEnd() override { hear("rest"); }

    /** Repeated lines once. */
    void hear(const std::string& what)
    {
        if (heard.empty() || heard.back() != what)
            heard.push_back(what);
    }

    std::vector<std::string> heard;
    Point tapped;
    // The scale announced when a pinch ends, which can differ from the scale the layer has at that
    // moment.
    float settles = 0;
    Layer* world = nullptr;
    ZVViewport* viewport = nullptr;
};
} // namespace

TEST_F(Viewport, AFingerThatStaysWithin15PointsTapsAndFartherItDrags)
{
    // The finger moves 14 on each axis, almost 20 in a straight line, and it is still a tap: the
    // limit holds for each axis. The tap is reported in scene coordinates, 314 + 500 and 286 +
    // 500.
    drag({300, 300}, {314, 286});
    EXPECT_THAT(heard, ElementsAre("tap"));
    EXPECT_THAT(tapped, IsAt(814, 786));
    EXPECT_THAT(world->getPosition(), IsAt(-500, -500));

    heard.clear();
    land({{300, 300}});
    slide({{315, 300}}, 0s);
    EXPECT_THAT(world->getPosition(), IsAt(-500, -500)); // the drag starts where the finger is now
    // Counted from (315, 300), where the drag began, the finger moves by (50, 80), and so does the
    // scene.
    slide({{365, 380}}, 0s);
    EXPECT_THAT(world->getPosition(), IsAt(-450, -420));
    EXPECT_THAT(heard, ElementsAre("begin", "step"));
}

TEST_F(Viewport, ADragThatComesBackIsNoTapAndTheNextOneDoesNotJump)
{
    land({{300, 300}});
    slide({{400, 300}});
    slide({{300, 300}});
    lift();
    EXPECT_THAT(heard, ElementsAre("begin", "step", "end"));
    pass(1s);
    const Point before = world->getPosition();
    // The new finger lands far from where the last one was lifted. Its first 20 points only begin
    // the drag; a position remembered from the earlier drag would show as a jump.
    land({{100, 900}});
    slide({{120, 900}}, 0s);
    EXPECT_THAT(world->getPosition(), IsAt(before.x, before.y));
}

TEST_F(Viewport, AThrownSceneGlidesToRestAndARestedFingerThrowsNothing)
{
    drag({300, 300}, {360, 300}, 100ms); // ten points a frame
    const float lifted = world->getPositionX();
    frame();
    EXPECT_NEAR(world->getPositionX(), lifted + 10, 0.1);
    pass(2s);
    // The speed starts at 10 and shrinks to 96 % each frame until it is down to 0.5. The sum of
    // such a series is (10 - 0.5) / 0.04, which is 237.5 points.
    EXPECT_NEAR(world->getPositionX(), lifted + 10 * (1 - 0.5 / 10) / 0.04, 1); // slows down by 4 % a frame
    EXPECT_EQ(heard.back(), "rest");

    heard.clear();
    const float before = world->getPositionX();
    land({{300, 300}});
    slide({{360, 300}});
    const float held = world->getPositionX();
    EXPECT_GT(held, before);
    // Holding still uses up the speed of the drag, so the scene stays exactly where it was when
    // the finger leaves.
    pass(100ms);
    lift();
    pass(1s);
    EXPECT_EQ(world->getPositionX(), held);
    EXPECT_EQ(heard.back(), "rest");
}

TEST_F(Viewport, ARequestToStopEndsAGlideQuietly)
{
    drag({300, 300}, {360, 300});
    viewport->updatePosition({-700, -700}, false, 0, true, true);
    pass(1s);
    EXPECT_THAT(world->getPosition(), IsAt(-700, -700));
    // A glide that runs out reports rest; one that is stopped by this call leaves the end of the
    // drag as the last word.
    EXPECT_EQ(heard.back(), "end");
}

TEST_F(Viewport, TheSceneAlwaysFillsTheWindow)
{
    // The position may lie between 0 and the window's size minus the scaled scene's. At scale 1
    // that gives 640 - 2000 = -1360 and 1136 - 3000 = -1864; at 0.5 the lower limit of y is -364,
    // so -100 stays as it is.
    const struct
    {
        float scale;
        Point wanted;
        Point allowed;
    } cases[] = {
        {1, {50, 20}, {0, 0}},
        {1, {-5000, -5000}, {-1360, -1864}},
        {0.5f, {-5000, -100}, {-360, -100}},
        {2, {-5000, -5000}, {-3360, -4864}},
    };
    for (const Point& anchor : {Point(0, 0), Point(0.5f, 0.5f)})
    {
        world->setAnchorPoint(anchor);
        for (const auto& each : cases)
        {
            Point position = each.wanted;
            // The scale has to be set before boundPos(), since the limits depend on it.
            world->setScale(each.scale);
            viewport->boundPos(position);
            world->setPosition(position);
            const Point corner = world->convertToWorldSpace({0, 0});
            const Point far = world->convertToWorldSpace({2000, 3000});
            EXPECT_TRUE(corner.x <= 0.1 && corner.y <= 0.1 && far.x >= 639.9 && far.y >= 1135.9)
                << each.scale << ": " << corner.x << ", " << corner.y;
            // With a centred anchor the same view has another position, so there only the corners
            // are compared.
            if (anchor == Point())
            {
                EXPECT_THAT(position, IsAt(each.allowed.x, each.allowed.y));
            }
        }
    }
}

TEST_F(Viewport, TheViewSlidesAlongTheRimOfADiamond)
{
    viewport->diamondBound = true;
    viewport->setWorldBound({0, 0, 4000, 2000});
    // The diamond's lower vertex lies at (2000, 0) of the scene, the rim climbs by one in two.
    viewport->updatePosition({-1680, 1000}, false, 0, true, false);
    EXPECT_THAT(viewport->getCurrentCenterGridPoint(), IsAt(2000, 0));
    viewport->updatePosition({-1480, 1000}, false, 0, true, false);
    EXPECT_THAT(viewport->getCurrentCenterGridPoint(), IsAt(1800, 100));
    viewport->updatePosition({-1880, -5000}, false, 0, true, false);
    EXPECT_THAT(viewport->getCurrentCenterGridPoint(), IsAt(2200, 1900));
}

TEST_F(Viewport, APinchZoomsWhatLiesUnderTheFingers)
{
    scene()->setScale(0.9f); // as the city's and the map's
    const Point middle(300, 500);
    // Taken before the pinch: this scene point has to be under the middle of the fingers
    // afterwards too. The distance grows from 100 to 150, hence the scale of 1.5.
    const Point under = world->convertToNodeSpace(middle);
    land({{250, 500}, {350, 500}});
    slide({{225, 500}, {375, 500}});
    EXPECT_FLOAT_EQ(world->getScale(), 1.5f);
    EXPECT_THAT(world->convertToWorldSpace(under), IsAt(middle.x, middle.y));
    slide({{0, 500}, {600, 500}});
    EXPECT_FLOAT_EQ(world->getScale(), 2); // as far as it goes
    lift(1);
    lift();
    // The pinch stops at 2, but the scale comes to rest at 80 % of the maximum. The goal is
    // announced at the release and reached later.
    EXPECT_EQ(settles, 1.6f);
    pass(3s);
    EXPECT_EQ(world->getScale(), 1.6f);
    EXPECT_EQ(viewport->getTouchMode(), ZVViewport::TouchMode::none);
}

TEST_F(Viewport, AfterAPinchTheScaleSpringsIntoItsComfortableRange)
{
    viewport->setZoomLimitationMin(0.35f);
    viewport->setZoomLimitationMax(1.6f);
    // The comfortable range goes from 1.2 times the minimum to 0.8 times the maximum, here from
    // 0.42 to 1.28. A scale within it stays, and 0.1, below the minimum itself, also rests at
    // 0.42.
    const struct
    {
        float released;
        float rests;
    } cases[] = {{1.5f, 1.28f}, {0.4f, 0.42f}, {1.0f, 1.0f}, {0.1f, 0.42f}};
    for (const auto& each : cases)
    {
        world->setScale(1);
        land({{270, 500}, {370, 500}});
        // The fingers began 100 apart at scale 1, so a distance of 100 times the wanted scale asks
        // for just that scale.
        slide({{320 - 50 * each.released, 500}, {320 + 50 * each.released, 500}});
        lift();
        EXPECT_FLOAT_EQ(settles, each.rests);
        pass(3s);
        EXPECT_FLOAT_EQ(world->getScale(), each.rests) << each.released;
    }
    // The fingers go from 100 to 140 apart. The resulting 1.4 is outside the comfortable range and
    // has to stay all the same.
    viewport->zoomSnapBackEnabled = false;
    land({{270, 500}, {370, 500}});
    slide({{250, 500}, {390, 500}});
    const float scale = world->getScale();
    lift();
    pass(1s);
    EXPECT_EQ(world->getScale(), scale);
}

TEST_F(Viewport, ADragThatBecomesAPinchDoesNotJumpAndDoesNotEndInATap)
{
    land({{300, 300}});
    slide({{300, 600}});
    const Point dragged = world->getPosition();
    land({{400, 600}});
    // The pinch is measured from where both fingers are when the second lands: 101 / 100 hardly
    // changes the scale. Measuring from the first finger's landing point would make it jump.
    slide({{300, 600}, {401, 600}}, 0s);
    EXPECT_NEAR(world->getScale(), 1, 0.02);
    EXPECT_NEAR(world->getPositionY(), dragged.y, 20);
    slide({{300, 300}, {400, 600}});
    heard.clear();
    lift(1);
    lift(); // where the first finger had landed
    EXPECT_THAT(heard, testing::Not(testing::Contains("tap")));
}

TEST_F(Viewport, LocksHoldTheSceneButNotTheTaps)
{
    viewport->moveLocked = true;
    drag({300, 300}, {400, 400});
    land({{250, 500}, {350, 500}});
    slide({{200, 500}, {400, 500}});
    lift();
    viewport->moveLocked = false;
    // This lock stays on while zooming is switched off next. Position and scale are checked once
    // at the end, so none of the gestures before may have left a trace.
    viewport->setMovable(false);
    drag({300, 300}, {400, 400});
    viewport->zoomEnabled = false;
    land({{250, 500}, {350, 500}});
    slide({{200, 500}, {400, 500}});
    lift();
    EXPECT_THAT(world->getPosition(), IsAt(-500, -500));
    EXPECT_EQ(world->getScale(), 1);
    heard.clear();
    touch({300, 300});
    EXPECT_THAT(heard, ElementsAre("tap"));
}

TEST_F(Viewport, ATapMayEndTheScene)
{
    // Removes itself, and the viewport below it, from within the tap callback. The second callback
    // writes to the layer, so it would matter if the layer were already gone by then.
    class Place : public Layer, public ITouchDelegate
    {
        void onSingleTouchEnd(const Point&) override { removeFromParent(); }
        void onSingleTouchEnd(Touch*) override { setTag(1); }
    };
    auto* place = new Place;
    auto* camera = ZVViewport::create();
    camera->setViewPortTarget(Layer::create());
    place->addChild(camera->getViewPortTarget());
    place->addChild(camera);
    camera->setTouchDelegate(place);
    scene()->addChild(place);
    // From here on the tree alone holds the layer, so removing it in the callback gives up the
    // last reference the test knows of.
    place->release();
    touch({300, 300});
    // What remains are the layer and the viewport from SetUp().
    EXPECT_EQ(scene()->getChildrenCount(), 2);
}

TEST_F(Viewport, CodeMovesTheCameraAndAFingerStopsIt)
{
    class Counter : public RefObject
    {
    public:
        void count() { ++calls; }
        int calls = 0;
    } counter;
    // The goal is limited like a dragged position, so y ends at 1136 - 3000 = -1864. The callback
    // comes once, after the movement and not at its start.
    viewport->scrollTo({-900, -5000}, VoidCallback::create(&counter, &Counter::count), true);
    pass(200ms);
    EXPECT_EQ(counter.calls, 0);
    pass(300ms);
    EXPECT_EQ(counter.calls, 1);
    EXPECT_THAT(world->getPosition(), IsAt(-900, -1864));
    // Past the beginning it stays, and a jump calls nobody.
    viewport->scrollTo({50, -300}, VoidCallback::create(&counter, &Counter::count), false);
    EXPECT_EQ(counter.calls, 1);
    EXPECT_THAT(world->getPosition(), IsAt(-900, -300));

    viewport->scrollBy({100, 100}, nullptr, 1);
    pass(100ms);
    touch({300, 300});
    const Point stopped = world->getPosition();
    pass(1s);
    EXPECT_EQ(world->getPosition(), stopped);

    world->setScale(0.5f);
    // At scale 0.5 this point is centred with the layer at (-180, -182), which is within the
    // limits, so the centre can be reached exactly.
    viewport->centOnPoint({1000, 1500}, true);
    pass(400ms);
    EXPECT_THAT(viewport->getCurrentCenterGridPoint(), IsAt(1000, 1500));
}

TEST_F(Viewport, TheCameraZoomsByItself)
{
    // Both sides have to fill the window: the width needs 640 / 2000 = 0.32, the height 1136 /
    // 3000, about 0.38, and the larger one decides.
    EXPECT_FLOAT_EQ(viewport->getMinZoom(), 1136.f / 3000);
    viewport->changeSceneZoom();
    // The zoom is animated, so the scale is still untouched when the call returns.
    EXPECT_EQ(world->getScale(), 1);
    pass(300ms);
    EXPECT_FLOAT_EQ(world->getScale(), 0.8f);
    viewport->doAutoZoom({320, 568});
    pass(5s);
    EXPECT_EQ(world->getScale(), 1);
    EXPECT_EQ(viewport->getTouchMode(), ZVViewport::TouchMode::none);
}
