/*
 * Checks the helpers that bind a node's news, ticks, touches, sheets and countdown to the node's
 * life. Small nodes record what reaches them, and each test moves them on and off the scene
 * between bursts of events. The order matters throughout: what is posted before the first
 * entrance, while a node is away, or after its return has a different outcome each time. Safe
 * objects keep a node alive while it has no parent; weak ones show when it has gone.
 */
#include "view/shapes/OnStage.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCSafeObject.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/input/TouchDelegate.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "view/shapes/Countdown.h"
#include "view/shapes/Sheets.h"

namespace
{
// Keeps one total for each way in which events arrive. With Missed::forget, news posted while it
// is off the scene is dropped and not made up for at its return.
class Counter : public Node, public TouchDelegate
{
public:
    static Counter* create(int priority, Swallow swallow)
    {
        auto* counter = createWith<Counter>(&Node::init);
        observeOnStage(counter, "news", &Counter::hear, Missed::forget);
        tickOnStage(counter, &Counter::tick);
        touchesOnStage(counter, priority, swallow);
        return counter;
    }
    void hear(RefObject*) { ++heard; }
    void tick(float) { ++ticks; }
    // The touch has to be claimed here, or ccTouchEnded would not follow and nothing would be
    // counted.
    bool ccTouchBegan(Touch*, TouchEvent*) override { return true; }
    void ccTouchEnded(Touch*, TouchEvent*) override { ++touches; }

    int heard = 0;
    int ticks = 0;
    int touches = 0;
};

/** Writes down the news, a dot for those without an object. */
class Reader : public Node
{
public:
    static Reader* create()
    {
        auto* reader = createWith<Reader>(&Node::init);
        observeOnStage(reader, "news", &Reader::read);
        return reader;
    }
    void read(RefObject* object) { heard += object ? "!" : "."; }

    std::string heard;
};

// Takes its parent off the scene in the middle of the parent's own entrance, because children
// enter as part of it.
class Leaver : public Node
{
public:
    void onEnter() override
    {
        Node::onEnter();
        getParent()->removeFromParent();
    }
};
} // namespace

using OnStageTest = Game;

TEST_F(OnStageTest, ANodeHearsTicksAndFeelsAtEachEntranceAndNeverBetween)
{
    const CCSafeObject<Counter> counter = Counter::create(0, Swallow::no);
    // Sends one event of each kind. The 1100 ms hold exactly one tick, so a tick comes about once
    // a second. The totals are never reset, hence the same count is expected again after the
    // removal.
    const auto expectAfterOneOfEach = [&](int count)
    {
        post("news");
        touch({100, 100});
        pass(1100ms);
        EXPECT_EQ(counter->heard, count);
        EXPECT_EQ(counter->ticks, count);
        EXPECT_EQ(counter->touches, count);
    };
    expectAfterOneOfEach(0);
    for (int entrance = 1; entrance <= 3; ++entrance)
    {
        scene()->addChild(counter);
        expectAfterOneOfEach(entrance);
        // True only in the first round: the removal with cleanup and the one without must both
        // stop the events and both allow the next entrance to start them again.
        counter->removeFromParent(entrance == 1); // as a row that is reused, and as a covered panel
        expectAfterOneOfEach(entrance);
    }
}

// Uses the default way of treating missed news: however many posts were missed, one call without
// an object follows at the return. Here that gives "!" for the post seen on stage and a single "."
// for the three missed.
TEST_F(OnStageTest, WhatWasCoveredCatchesUpOnceAtItsReturn)
{
    const CCSafeObject<Reader> panel = Reader::create();
    Reader* row = Reader::create();
    panel->addChild(row);
    post("news", panel); // it begins with what is true now
    scene()->addChild(panel);
    post("news", panel);
    panel->removeFromParent(false);
    for (int i = 0; i < 3; ++i)
        post("news", panel);
    scene()->addChild(panel);
    EXPECT_EQ(panel->heard, "!.");
    EXPECT_EQ(row->heard, "!.");
    // Nothing was posted during this absence, so this return must add no further dot.
    panel->removeFromParent(false);
    scene()->addChild(panel);
    EXPECT_EQ(panel->heard, "!.");
}

// Both nodes claim and swallow touches at priority 1, so only the order between parent and child
// decides, and the row must get nothing.
TEST_F(OnStageTest, AViewIsAskedBeforeItsChildrenOfTheSamePriority)
{
    Counter* view = Counter::create(1, Swallow::yes);
    Counter* row = Counter::create(1, Swallow::yes);
    view->addChild(row);
    scene()->addChild(view);
    touch({100, 100});
    EXPECT_EQ(view->touches, 1);
    EXPECT_EQ(row->touches, 0);
}

TEST_F(OnStageTest, AViewThatClosesWhileItEntersIsKeptByNobody)
{
    Counter* view = Counter::create(1, Swallow::yes);
    view->addChild(createWith<Leaver>(&Node::init));
    // Weak, so that it can show whether the interrupted entrance left a reference behind that
    // keeps the view alive.
    const WeakNode watched = view;
    scene()->addChild(view);
    frame();
    EXPECT_FALSE(watched);
    // An observer left over from the broken entrance would be called here on a node that no longer
    // exists.
    post("news");
}

TEST_F(OnStageTest, ASheetGoesWithTheLastNodeThatUsesIt)
{
    const auto isLoaded = [] { return SpriteFrameCache::shared()->isFileLoaded("Common/Common_307.plist"); };
    CCSafeObject<Node> panel = Node::create();
    CCSafeObject<Node> popup = Node::create();
    useSheets(panel, {307});
    useSheets(panel, {307}); // as at a second entrance
    useSheets(popup, {307});
    // From here on the two safe objects must be the last owners, since each assignment below is
    // expected to take effect at once.
    frame();
    popup = nullptr;
    EXPECT_TRUE(isLoaded());
    panel = nullptr;
    EXPECT_FALSE(isLoaded());
}

// The label follows the world's clock and not its own ticks: of 65 seconds, 60 go by off the
// scene, and the entrance at once shows the 5 that are left.
TEST_F(OnStageTest, ACountdownFollowsTheClockAndTellsItsEndOnce)
{
    const CCSafeObject<CCLabelQJ> label = CCLabelQJ::create();
    int ends = 0;
    Countdown::on(label, worldTime() + 65).atEnd([&] { ++ends; });
    EXPECT_STREQ(label->getString(), "00:01:05");

    pass(60s); // covered by another panel
    scene()->addChild(label);
    EXPECT_STREQ(label->getString(), "00:00:05");
    pass(3010ms);
    // About 2 seconds remain, and the neighbours are accepted because the clock may be rounded
    // either way.
    EXPECT_THAT(label->getString(), testing::AnyOf(testing::StrEq("00:00:01"), testing::StrEq("00:00:02"),
                                                   testing::StrEq("00:00:03")));
    EXPECT_EQ(ends, 0);
    pass(5s);
    EXPECT_STREQ(label->getString(), "00:00:00");
    // A new entrance after the end must not report the end a second time.
    label->removeFromParent();
    scene()->addChild(label);
    pass(2s);
    EXPECT_EQ(ends, 1);
}

TEST_F(OnStageTest, ACountdownIsReplacedByTheNextAndMayRemoveItsLabel)
{
    const int now = worldTime();
    CCLabelQJ* label = CCLabelQJ::create();
    const WeakNode watched = label;
    scene()->addChild(label);
    // Would end within the 3 seconds below. The next countdown on the same label has to drop this
    // handler, or the failure is recorded.
    Countdown::on(label, now + 1).atEnd([] { ADD_FAILURE() << "the end of the row's former entry"; });
    Countdown::on(label, now + 3600).inText("105805");
    EXPECT_EQ(label->getString(), localText("105805", {"01:00:00"}));
    pass(3s);

    // The end is already past, so zero is shown at once, while the handler runs only in the frames
    // that follow. It destroys the label that carries the countdown, which must survive that.
    Countdown::on(label, now - 100).atEnd([&] { label->removeFromParent(); });
    EXPECT_STREQ(label->getString(), "00:00:00");
    pass(100ms);
    EXPECT_FALSE(watched);
}

// The limit of 10 holds for each axis by itself and includes 10: a move to (110, 90) is about 14
// long and still a tap, while 11 along one axis is not.
TEST(Tap, IsMeasuredAlongEachAxisFromWhereTheFingerLanded)
{
    const struct
    {
        Point end;
        bool isTap;
    } cases[] = {{{110, 90}, true}, {{89, 100}, false}, {{100, 111}, false}};
    for (const auto& each : cases)
    {
        Touch touch(0, {100, 100});
        touch.moveTo(each.end);
        // The second move has no length, so a measurement from the previous point instead of the
        // first one would call every case a tap.
        touch.moveTo(each.end);
        EXPECT_EQ(isTap(&touch, 10), each.isTap) << each.end.x << ", " << each.end.y;
    }
}
