/*
 * Checks the action system by running actions on nodes and advancing the shared ActionManager by
 * hand, so that time is exact and no real frame is needed. The fixture holds one sprite on stage,
 * a pool for the created actions and a Witness that records callbacks. A typical test lets begin()
 * take the first step, which uses no time, then passes frames and compares the node's properties
 * and the number of calls. Later tests turn to lifetime: actions that end one another, nodes that
 * leave the stage, and callbacks that hold their target.
 */
#include "engine/action/ActionManager.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueArray.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
/** Counts what is called on it, and can do something about it. */
struct Witness : RefObject
{
    void hear() { heard.push_back("void"); }
    void hearNode(Node* node) { heard.push_back(node ? "node" : "no node"); }
    void hearObject(RefObject* object)
    {
        heard.push_back(object ? "object" : "no object");
        last = object;
    }
    void act()
    {
        heard.push_back("act");
        if (onAct)
            onAct();
    }
    std::vector<std::string> heard;
    RefObject* last = nullptr;
    std::function<void()> onAct;
};

/** A node on stage, and frames of any length. */
class Actions : public testing::Test
{
protected:
    Actions() { node->onEnter(); }
    ~Actions() override
    {
        node->onExit();
        node->cleanup();
        node->release();
    }

    static void frame(float seconds) { ActionManager::shared()->update(seconds); }
    /** The first step of an action stands at its beginning, so time counts from the second frame on. */
    template <class T>
    T* begin(T* action)
    {
        node->runAction(action);
        frame(0.5f);
        return action;
    }
    VoidCallback* call(Handler<> handler = &Witness::hear) { return VoidCallback::create(&witness, handler); }
    size_t calls() const { return witness.heard.size(); }

    Witness witness; // outlives the actions in the pool that hold it
    AutoreleasePool pool;
    Sprite* node = new Sprite();
};
} // namespace

TEST_F(Actions, EachSetsItsPropertyOnTheWayAndAtTheEnd)
{
    // The defaults are the values that the loop sets before each case. A case therefore names just
    // what its action changes, and a change to another property fails the comparison.
    struct State
    {
        float x = 10, y = 20, scaleX = 2, scaleY = 4, rotation = 30;
        int opacity = 200, red = 100;
        float highlight = 0;
        bool operator==(const State&) const = default;
    };
    const struct
    {
        const char* name;
        // Fade in starts at 0 whatever opacity the node has, so halfway stands 255 / 2, rounded to
        // 128; fade out starts at the node's own 200. Reversing a relative move negates it, while
        // a reversed move to stays where it is.
        ActionInterval* action;
        // A jump adds its full height of 8 in the middle of a hop. With three hops, half the time
        // is the middle of the second: 20 + 10 + 8 = 38. The curve gives x = (10 + 3 * 10 + 3 * 90
        // + 90) / 8 = 50.
        State halfway;
        State end;
    } cases[] = {
        {"move to", MoveTo::create(1, {30, 0}), {.x = 20, .y = 10}, {.x = 30, .y = 0}},
        {"move by", MoveBy::create(1, {30, 10}), {.x = 25, .y = 25}, {.x = 40, .y = 30}},
        {"jump to", JumpTo::create(1, {30, 20}, 8, 1), {.x = 20, .y = 28}, {.x = 30}},
        {"jump by", JumpBy::create(1, {0, 20}, 8, 3), {.y = 38}, {.y = 40}},
        {"curve", BezierTo::create(1, {{10, 60}, {90, 60}, {90, 20}}), {.x = 50, .y = 50}, {.x = 90}},
        {"scale to", ScaleTo::create(1, 1), {.scaleX = 1.5f, .scaleY = 2.5f}, {.scaleX = 1, .scaleY = 1}},
        {"scale by", ScaleBy::create(1, 2, 0.5f), {.scaleX = 3, .scaleY = 3}, {.scaleX = 4, .scaleY = 2}},
        {"rotate to", RotateTo::create(1, 90), {.rotation = 60}, {.rotation = 90}},
        {"rotate by", RotateBy::create(1, -360), {.rotation = -150}, {.rotation = -330}},
        {"fade to", FadeTo::create(1, 100), {.opacity = 150}, {.opacity = 100}},
        {"fade in", FadeIn::create(1), {.opacity = 128}, {.opacity = 255}},
        {"fade out", FadeOut::create(1), {.opacity = 100}, {.opacity = 0}},
        {"tint", TintTo::create(1, 200, 0, 0), {.red = 150}, {.red = 200}},
        {"highlight in", HighlightIn::create(1), {.highlight = 0.5f}, {.highlight = 1}},
        {"reversed move by", MoveBy::create(1, {30, 10})->reverse(), {.x = -5, .y = 15}, {.x = -20, .y = 10}},
        {"reversed fade in", FadeIn::create(1)->reverse(), {.opacity = 100}, {.opacity = 0}},
        {"reversed move to", MoveTo::create(1, {30, 0})->reverse(), {}, {}},
    };
    const auto read = [&]
    {
        return State{node->getPositionX(), node->getPositionY(), node->getScaleX(),  node->getScaleY(),
                     node->getRotation(),  node->getOpacity(),   node->getColor().r, node->getHighlight()};
    };
    for (const auto& one : cases)
    {
        SCOPED_TRACE(one.name);
        node->setPosition(10, 20);
        node->setScale(2, 4);
        node->setRotation(30);
        node->setOpacity(200);
        node->setColor({100, 0, 0});
        node->setHighlighted(false);
        begin(one.action);
        EXPECT_EQ(read().x, 10);
        frame(0.5f);
        EXPECT_EQ(read(), one.halfway);
        EXPECT_TRUE(one.action->isRunning());
        // A total of 1.25 seconds overshoots the duration of 1; the end values must be met
        // exactly, not passed.
        frame(0.75f);
        EXPECT_EQ(read(), one.end);
        EXPECT_FALSE(one.action->isRunning());
    }
}

TEST_F(Actions, TurningToManyTurnsMakesThemOnEveryRepeat)
{
    // Whole turns make one less than the target names: 720 degrees turn once, 4320 are 12 turns
    // and make 11, 360 makes none. A target of -90 turns back a quarter in the first round and
    // finds the node already there in the second.
    for (const auto& [degrees, turns] : {std::pair{720.f, 1}, {4320.f, 11}, {360.f, 0}, {-90.f, 0}})
    {
        node->setRotation(0);
        for (int round = 0; round < 2; ++round)
        {
            // The way counts from the angle without its whole turns. After a round to 720 the node
            // stands at 360, which counts as 0, so the second round turns as far as the first.
            const float before = std::fmod(node->getRotation(), 360.f);
            begin(RotateTo::create(1, degrees));
            frame(0.5f);
            const float way = 2 * (node->getRotation() - before);
            frame(0.5f);
            EXPECT_NEAR(way, turns ? 360 * turns : round || degrees > 0 ? 0 : -90, 0.01) << degrees;
        }
    }
}

TEST_F(Actions, EasingsBendTheTimeAndArriveExactly)
{
    constexpr float way = 1000;
    // One move is shared by nearly all the wrappers. That works because the cases run one after
    // another and each start reads the node's position anew.
    ActionInterval* const move = MoveBy::create(1, {way, 0});
    const struct
    {
        const char* name;
        ActionInterval* action;
        // Thousandths of the way at a quarter of the time. Sine in gives 1 - cos(pi / 8) = 0.076,
        // and out at rate 3 the cube root of 0.25, 0.630.
        float quarter;
        // At half time sine in gives 1 - cos(pi / 4) = 0.293, and back out stands at 1088, beyond
        // the goal. The reversed sine in of a backward move runs forward with the values of sine
        // out.
        float half;
    } cases[] = {
        {"sine in", EaseSineIn::create(move), 76, 293},
        {"sine out", EaseSineOut::create(move), 383, 707},
        {"exponential in", EaseExponentialIn::create(move), 6, 31},
        {"exponential out", EaseExponentialOut::create(move), 823, 969},
        {"exponential both", EaseExponentialInOut::create(move), 16, 500},
        {"back in", EaseBackIn::create(move), -64, -88},
        {"back out", EaseBackOut::create(move), 817, 1088},
        {"elastic in", EaseElasticIn::create(move), -6, -16},
        {"bounce out", EaseBounceOut::create(move), 473, 766},
        {"out at rate 3", EaseOut::create(move, 3), 630, 794},
        {"out at rate 0.5", EaseOut::create(move, 0.5f), 63, 250},
        {"sine in backwards", EaseSineIn::create(MoveBy::create(1, {-way, 0}))->reverse(), 383, 707},
    };
    for (const auto& one : cases)
    {
        SCOPED_TRACE(one.name);
        node->setPosition(0, 0);
        begin(one.action);
        frame(0.25f);
        EXPECT_NEAR(node->getPositionX(), one.quarter, 1);
        frame(0.25f);
        EXPECT_NEAR(node->getPositionX(), one.half, 1);
        frame(0.5f);
        EXPECT_EQ(node->getPositionX(), way);
    }
}

TEST_F(Actions, ReversedEasedMoveToStandsStillInItsSequence)
{
    // A reversed move to has no known start to return to, so the second step stands still for its
    // 0.2 seconds. The third is then halfway from 10 to -10 after 0.5 seconds.
    ActionInterval* const up = EaseExponentialIn::create(MoveTo::create(0.2f, {0, 10}));
    begin(Sequence::create(up, up->reverse(), MoveTo::create(0.2f, {0, -10}), call()));
    frame(0.2f);
    EXPECT_EQ(node->getPositionY(), 10);
    frame(0.1f);
    EXPECT_EQ(node->getPositionY(), 10);
    frame(0.2f);
    EXPECT_FLOAT_EQ(node->getPositionY(), 0);
    frame(0.1f);
    EXPECT_EQ(node->getPositionY(), -10);
    EXPECT_EQ(calls(), 1u);
}

TEST_F(Actions, StepsOfASequenceBeginAndEndOnTheirTime)
{
    // The null step is passed over, and what follows it still runs.
    begin(Sequence::create(call(), DelayTime::create(0.3f), call(), MoveBy::create(0.2f, {10, 0}),
                           static_cast<FiniteTimeAction*>(nullptr),
                           Spawn::create(MoveBy::create(0.2f, {10, 0}), call()), call()));
    // Calls counted from 0.0 to 0.7 seconds. The first comes at once, the second after the delay
    // at 0.3, the third at 0.5 when the spawn starts, the last at 0.7 when its move ends.
    const size_t expected[] = {1, 1, 1, 2, 2, 3, 3, 4};
    for (size_t i = 0; i < std::size(expected); ++i)
    {
        EXPECT_EQ(calls(), expected[i]) << i;
        frame(0.1f);
    }
    EXPECT_EQ(node->getPositionX(), 20);
    EXPECT_EQ(node->numberOfRunningActions(), 0u);

    // A slow frame holds them all, in order.
    begin(Sequence::create(MoveTo::create(1, {5, 0}), MoveBy::create(1, {5, 0}), call()));
    // The second move must start from the end of the first, though both fall into one frame: 5 + 5
    // = 10, not 20 + 5 = 25.
    frame(10);
    EXPECT_EQ(node->getPositionX(), 10);
    EXPECT_EQ(calls(), 5u);
}

TEST_F(Actions, ASequenceFinishesWhatIsDueThoughItsNodeLeaves)
{
    Node* const child = new Node();
    bool died = false;
    child->setCleanFunction([&] { died = true; });
    node->addChild(child);
    child->runAction(
        Sequence::create(DelayTime::create(1), RemoveSelf::create(), call(), DelayTime::create(1), call()));
    // After this release and the drain, neither the test nor the pool keeps the child or its
    // sequence alive, so the removal can end both.
    child->release();
    pool.drain();
    frame(0);
    // Delay, removal and call fall into this frame. The call right after the removal still has to
    // come, while the one behind the second delay must not.
    frame(1);
    EXPECT_EQ(calls(), 1u);
    EXPECT_TRUE(died);
    frame(1);
    EXPECT_EQ(calls(), 1u);
}

TEST_F(Actions, StepsWithoutDurationAreLegal)
{
    begin(MoveTo::create(0, {7, 7}));
    EXPECT_EQ(node->getPositionX(), 7);

    begin(Repeat::create(call(), 3));
    EXPECT_EQ(calls(), 3u);

    witness.heard.clear();
    // Endless rounds without length would hold a frame forever, so a frame makes one: begin() and
    // two frames make three, and x goes from 7 to 10.
    begin(RepeatForever::create(Sequence::create(MoveBy::create(0, {1, 0}), call())));
    frame(1);
    frame(1);
    EXPECT_EQ(calls(), 3u) << "one round a frame";
    EXPECT_EQ(node->getPositionX(), 10);
}

TEST_F(Actions, RoundsFollowWithoutLosingTime)
{
    begin(RepeatForever::create(MoveBy::create(0.3f, {3, 0})));
    // Ten seconds at 3 per 0.3 seconds make 100. Dropping the time left over after a round in each
    // frame would give 25 * 3 = 75.
    for (int i = 0; i < 25; ++i)
        frame(0.4f);
    EXPECT_NEAR(node->getPositionX(), 100, 0.01);
    node->stopAllActions();

    node->setPosition(0, 0);
    begin(Repeat::create(Sequence::create(MoveBy::create(0.3f, {3, 0}), call()), 4));
    // Two rounds of 0.3 are done and 0.1 of the third: 3 + 3 + 1 = 7. The five seconds below may
    // not go beyond the four rounds.
    frame(0.7f);
    EXPECT_NEAR(node->getPositionX(), 7, 0.001);
    EXPECT_EQ(calls(), 2u);
    frame(5);
    EXPECT_EQ(node->getPositionX(), 12);
    EXPECT_EQ(calls(), 4u);
}

TEST_F(Actions, AnEndlessPartCountsWithOneRound)
{
    // The endless rotation counts as long as one of its rounds, so the spawn lasts 1 second and
    // not the 0.5 of its move; then the call follows.
    begin(Sequence::create(
        Spawn::create(MoveBy::create(0.5f, {5, 0}), RepeatForever::create(RotateBy::create(1, 360))),
        call()));
    frame(0.5f);
    EXPECT_EQ(node->getRotation(), 180);
    EXPECT_EQ(calls(), 0u);
    frame(0.5f);
    EXPECT_EQ(node->getRotation(), 360);
    EXPECT_EQ(calls(), 1u);
}

TEST_F(Actions, ActionsMayEndAndBeginInsideOthers)
{
    Node* const other = Node::create();
    other->onEnter();
    // Runs in the middle of the manager's frame. It ends the very sequence that called it and the
    // calls still waiting on both nodes, then begins a new action, whose turn comes in the next
    // frame.
    witness.onAct = [&]
    {
        other->stopAllActions();
        node->stopAllActions();
        node->runAction(call());
    };
    node->runAction(RepeatForever::create(Sequence::create(call(&Witness::act), DelayTime::create(0.01f))));
    node->runAction(call());
    other->runAction(call());
    frame(1);
    EXPECT_THAT(witness.heard, ElementsAre("act")) << "what was stopped is not called, what was begun waits";
    frame(1);
    EXPECT_THAT(witness.heard, ElementsAre("act", "void"));
    EXPECT_EQ(node->numberOfRunningActions() + other->numberOfRunningActions(), 0u);
    other->onExit();
}

TEST_F(Actions, TagsFindStopAndPause)
{
    Action* const wait = DelayTime::create(5);
    wait->setTag(0);
    node->runAction(wait);
    node->runAction(MoveBy::create(1, {1, 0}));
    EXPECT_EQ(node->getActionByTag(0), wait);
    // The move was given no tag, and invalidTag must not find it; 0, in contrast, is an ordinary
    // tag.
    EXPECT_EQ(node->getActionByTag(Action::invalidTag), nullptr);
    node->stopActionByTag(0);
    node->stopActionByTag(0);
    EXPECT_EQ(node->numberOfRunningActions(), 1u);

    frame(0);
    ActionManager::shared()->pauseTarget(node);
    frame(1);
    EXPECT_EQ(node->getPositionX(), 0);
    ActionManager::shared()->resumeTarget(node);
    frame(1);
    EXPECT_EQ(node->getPositionX(), 1);
}

TEST_F(Actions, WaitingOffStageKeepsNoView)
{
    for (const bool wasOnStage : {false, true})
    {
        SCOPED_TRACE(wasOnStage);
        auto* const view = new Node();
        bool died = false;
        view->setCleanFunction([&] { died = true; });
        {
            AutoreleasePool inner;
            Node* const child = Node::create();
            view->addChild(child);
            const auto later = [&]
            {
                // The sequence refers back to the view it waits on, through a callback that holds
                // its target. Off stage this circle must not keep the view alive.
                return Sequence::create(DelayTime::create(1),
                                        VoidCallback::create(view, &Node::unscheduleAllSelectors), call());
            };
            view->runAction(later());
            child->runAction(later());
            frame(5);
            if (wasOnStage)
            {
                node->addChild(view);
                frame(0);
                // False keeps the actions, so they wait here as they do for a view that was not on
                // stage yet.
                view->removeFromParent(false);
            }
            frame(5);
            frame(5);
        }
        // The inner pool is gone, so this gives up the last reference, and the view has to die
        // now.
        view->release();
        EXPECT_TRUE(died);
        EXPECT_EQ(calls(), 0u);
    }
}

TEST_F(Actions, ActionsGoOnWhereTheyStoppedWhenTheNodeReturns)
{
    Node* const child = Node::create();
    node->addChild(child);
    child->runAction(Sequence::create(MoveBy::create(1, {10, 0}),
                                      VoidCallback::create(child, &Node::unscheduleAllSelectors), call()));
    frame(0);
    frame(0.5f);
    child->retain();
    // The actions stay with the child, but the five seconds without a parent do not count: half of
    // the move is left when it returns.
    child->removeFromParent(false);
    frame(5);
    node->addChild(child);
    child->release();
    EXPECT_EQ(child->getPositionX(), 5);
    frame(0.5f);
    EXPECT_EQ(child->getPositionX(), 10);
    EXPECT_EQ(calls(), 1u);
}

TEST_F(Actions, ACopyRunsOnASecondNode)
{
    Node* const other = Node::create();
    other->onEnter();
    auto* const action = Sequence::create(EaseSineIn::create(MoveBy::create(1, {4, 0})), call());
    begin(action);
    frame(0.5f);
    other->setPosition(100, 0);
    // Copied halfway through the original, yet the copy begins anew from its own node's place: the
    // next frame is its first step and leaves x at 100. copy() hands over a reference, which the
    // pool takes.
    other->runAction(autoreleased(action->copy()));
    frame(0.5f);
    EXPECT_EQ(node->getPositionX(), 4);
    EXPECT_EQ(other->getPositionX(), 100);
    frame(1);
    EXPECT_EQ(other->getPositionX(), 104);
    EXPECT_EQ(calls(), 2u);
    other->onExit();
}

TEST_F(Actions, FadesDoPlainNodesNoHarm)
{
    Node* const plain = Node::create();
    plain->onEnter();
    plain->runAction(Sequence::create(FadeIn::create(0.5f), TintTo::create(0.5f, 0, 0, 0), call()));
    frame(0);
    frame(1);
    EXPECT_EQ(calls(), 1u);
    plain->onExit();
}

TEST_F(Actions, CallActionsWorkWithoutANode)
{
    auto* const target = new Witness();
    auto* const callback = new ObjectCallback(target, &Witness::hearObject);
    NodeCallback::create(target, &Witness::hearNode)->execute();
    callback->execute();
    callback->setObject(&witness);
    callback->execute();
    EXPECT_THAT(target->heard, ElementsAre("no node", "no object", "object"));
    EXPECT_EQ(target->last, &witness);
    EXPECT_EQ(callback->getCallTarget(), target);

    // The last reference to the target is its callback, which ends inside the call.
    auto* const last = new VoidCallback(target, &Witness::act);
    target->onAct = [&]
    {
        // Gives up the callback during its own call. The next line still reads the target, so the
        // target must live until the call returns.
        last->release();
        witness.heard = target->heard;
    };
    callback->release();
    pool.drain();
    target->release();
    last->execute();
    EXPECT_EQ(witness.heard.back(), "act");
}

namespace
{
/** As the game derives them. */
class Shake : public ActionInterval
{
public:
    static Shake* create(float duration)
    {
        auto* const made = autoreleased(new Shake());
        return made->initWithDuration(duration) ? made : nullptr;
    }
    void startWithTarget(Node* target) override
    {
        ActionInterval::startWithTarget(target);
        // Taken at the start and not on creation, since the node may move in between.
        m_home = target->getPosition();
    }
    void update(float share) override { getTarget()->setPosition(m_home.x + share, m_home.y); }
    void stop() override
    {
        // Has to come before the base class stops, while getTarget() still gives the node.
        getTarget()->setPosition(m_home);
        ActionInterval::stop();
    }

private:
    Point m_home;
};
} // namespace

TEST_F(Actions, ADerivedActionIsStartedAndStoppedInEveryCombination)
{
    // Each combination lasts 1 second, as the two frames below do together. If one failed to pass
    // stop() on to its inner action, the node would not return to 50 but end at about 51.
    const std::pair<const char*, ActionInterval*> cases[] = {
        {"alone", Shake::create(1)},
        {"sequence", Sequence::create(Shake::create(1), DelayTime::create(0))},
        {"spawn", Spawn::create(Shake::create(1), DelayTime::create(1))},
        {"shorter in a spawn", Spawn::create(Shake::create(0.75f), DelayTime::create(1))},
        {"repeat", Repeat::create(Shake::create(0.5f), 2)},
        {"ease", EaseSineIn::create(Shake::create(1))}};
    for (const auto& [name, action] : cases)
    {
        SCOPED_TRACE(name);
        node->setPosition(50, 0);
        begin(action);
        frame(0.3f);
        EXPECT_NE(node->getPositionX(), 50);
        frame(0.7f);
        EXPECT_EQ(node->getPositionX(), 50);
        EXPECT_EQ(node->numberOfRunningActions(), 0u);
    }
}

TEST_F(Actions, FrameAnimationShowsEachPictureForItsUnits)
{
    SpriteFrame* pictures[3];
    ValueArray* const frames = ValueArray::create();
    for (int i = 0; i < 3; ++i)
    {
        pictures[i] = SpriteFrame::createWithTexture(nullptr, Rect(static_cast<float>(i), 0, 1, 1));
        frames->add(AnimationFrame::create(pictures[i], i == 1 ? 2.f : 1.f));
    }
    Sprite* const sprite = Sprite::create();
    sprite->onEnter();
    const auto shown = [&]
    { return sprite->getTextureRect().size.width > 0 ? sprite->getTextureRect().origin.x : -1; };
    const auto play = [&](Animation* animation)
    {
        sprite->runAction(Animate::create(animation));
        std::vector<float> seen;
        for (int i = 0; i < 10; ++i)
        {
            frame(0.1f);
            seen.push_back(shown());
        }
        return seen;
    };
    // One round is 1 + 2 + 1 units of 0.1 seconds, so two end at 0.8. The first frame counts as 0,
    // so the ninth stands at that time: it shows -1, the sprite without a picture, or the last
    // picture if nothing is restored.
    Animation* const animation = Animation::create(frames, 0.1f, 2);
    animation->setRestoreOriginalFrame(true);
    EXPECT_THAT(play(animation), ElementsAre(0, 1, 1, 2, 0, 1, 1, 2, -1, -1));
    animation->setRestoreOriginalFrame(false);
    EXPECT_THAT(play(animation), ElementsAre(0, 1, 1, 2, 0, 1, 1, 2, 2, 2));
    // The largest int must not upset the total time; a third round begins where the two loops
    // ended before.
    animation->setLoops(2147483647);
    EXPECT_THAT(play(animation), ElementsAre(0, 1, 1, 2, 0, 1, 1, 2, 0, 1));
    sprite->onExit();
    sprite->cleanup();

    AnimationCache::shared()->addAnimation(animation, "walk");
    EXPECT_EQ(AnimationCache::shared()->animationByName("walk"), animation);
    AnimationCache::shared()->removeAnimationByName("walk");
    EXPECT_EQ(AnimationCache::shared()->animationByName("walk"), nullptr);
}
