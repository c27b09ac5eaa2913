/*
 * Checks how nodes are placed, drawn, entered, timed, coloured and released, mostly by comparing a
 * log of calls with the expected order. Witness nodes write to one shared log, and their hooks let
 * a test change the family in the middle of an entry or a drawing pass. The fixture supplies an
 * autorelease pool and a stage that is not running until a test calls onEnter, so nodes can be
 * watched both off and on stage. Tests that go through several steps clear the log between them.
 */
#include "engine/node/Node.h"
#include "engine/director/Scheduler.h"
#include "engine/node/Holder.h"
#include "engine/node/Layer.h"

#include <gmock/gmock.h>

#include <functional>

using testing::ElementsAre;
using testing::IsSupersetOf;

namespace
{
// Shared by all witnesses and alive between tests, which is why the fixture clears it.
std::vector<std::string> heard;

/** Notes what happens to it. */
struct Witness : Node
{
    explicit Witness(std::string n) : name(std::move(n)) {}
    static Witness* create(const std::string& name)
    {
        auto* made = new Witness(name);
        made->autorelease();
        return made;
    }
    void onEnter() override
    {
        // The base goes first and brings the children in, so a child is noted before its parent.
        // Arriving works the same way.
        Node::onEnter();
        heard.push_back(name + " enters");
        if (onEntering)
            onEntering();
    }
    void onEnterTransitionDidFinish() override
    {
        Node::onEnterTransitionDidFinish();
        heard.push_back(name + " is in");
        if (onArriving)
            onArriving();
    }
    void onExit() override
    {
        // Noted before the base passes the call to the children, so on leaving and cleaning the
        // parent comes first.
        heard.push_back(name + " leaves");
        Node::onExit();
    }
    void cleanup() override
    {
        heard.push_back(name + " is cleaned");
        Node::cleanup();
    }
    void draw() override
    {
        heard.push_back(name);
        // The hook is moved into a local before it is called. It thus runs for one drawing only,
        // and stays alive even if it removes this node.
        if (const auto act = std::exchange(onDrawing, nullptr))
            act();
    }
    void tick(float) { heard.push_back(name + " ticks"); }

    std::string name;
    std::function<void()> onEntering;
    std::function<void()> onArriving;
    std::function<void()> onDrawing;
};

class NodeTest : public testing::Test
{
protected:
    NodeTest() { heard.clear(); }
    // A stage that was entered is left again before the pool, a member, is destroyed.
    ~NodeTest() override
    {
        if (stage->isRunning())
            stage->onExit();
    }
    // Returns a copy of the log for one visit, with everything heard earlier thrown away.
    static std::vector<std::string> drawn(Node* node)
    {
        heard.clear();
        node->visit();
        return heard;
    }

    // Has to come before the stage, whose creation needs a pool that is already there.
    AutoreleasePool pool;
    Node* stage = Node::create();
};

// Rotation and skew go through floating point, so places are compared with a tolerance.
void expectNear(const Point& is, const Point& wanted)
{
    EXPECT_NEAR(is.x, wanted.x, 1e-3);
    EXPECT_NEAR(is.y, wanted.y, 1e-3);
}
} // namespace

TEST_F(NodeTest, PlacesStandWhereTheyWereComputedByHand)
{
    struct Case
    {
        const char* name;
        std::function<void(Node*)> set;
        Point origin; // where (0, 0) and (10, 20), the upper right corner, come to lie in the parent
        Point corner;
    };
    const Case cases[] = {
        {"position", [](Node* n) { n->setPosition(3, 4); }, {3, 4}, {13, 24}},
        {"anchor",
         [](Node* n)
         {
             // The anchor is at (5, 20) in the node and comes to lie on (3, 4), so the origin goes
             // to (3 - 5, 4 - 20) = (-2, -16).
             n->setPosition(3, 4);
             n->setAnchorPoint({0.5f, 1});
         },
         {-2, -16},
         {8, 4}},
        {"scale about the anchor",
         [](Node* n)
         {
             n->setAnchorPoint({0.5f, 0.5f});
             n->setScale(2, 3);
         },
         {-10, -30},
         {10, 30}},
        {"clockwise rotation", [](Node* n) { n->setRotation(90); }, {0, 0}, {20, -10}},
        {"rotation after scale",
         [](Node* n)
         {
             // The corner (10, 20) is first widened to (20, 20) and then turned to (20, -20). The
             // other order would give (40, -10).
             n->setScaleX(2);
             n->setRotation(90);
         },
         {0, 0},
         {20, -20}},
        {"one axis turned", [](Node* n) { n->setRotationX(180); }, {0, 0}, {-10, 20}},
        {"skew to the right", [](Node* n) { n->setSkewX(45); }, {0, 0}, {30, 20}},
        {"skew upwards", [](Node* n) { n->setSkewY(45); }, {0, 0}, {10, 30}},
        {"skew before rotation",
         [](Node* n)
         {
             // The skew takes the corner to (30, 20) and the rotation then to (20, -30).
             n->setSkewX(45);
             n->setRotation(90);
         },
         {0, 0},
         {20, -30}},
        {"ignored anchor",
         [](Node* n)
         {
             // The position now places the lower left corner, but scaling still happens about the
             // anchor (5, 10). So the origin goes to 100 + 5 - 2 * 5 = 95 and 100 + 10 - 2 * 10 =
             // 90.
             n->setAnchorPoint({0.5f, 0.5f});
             n->setIgnoreAnchorPointForPosition(true);
             n->setPosition(100, 100);
             n->setScale(2);
         },
         {95, 90},
         {115, 130}},
    };
    for (const Case& one : cases)
    {
        SCOPED_TRACE(one.name);
        Node* parent = Node::create();
        parent->setPosition(1000, 0);
        parent->setScale(2);
        Node* node = Node::create();
        parent->addChild(node);
        node->setContentSize({10, 20});
        one.set(node);
        expectNear(node->nodeToParentTransform().apply(Point(0, 0)), one.origin);
        expectNear(node->nodeToParentTransform().apply(Point(10, 20)), one.corner);
        // The parent doubles and then shifts, so a corner at (13, 24) lies at (1026, 48) in the
        // world. The conversions below must go there and back.
        const Point world = one.corner * 2 + Point(1000, 0);
        expectNear(node->convertToWorldSpace({10, 20}), world);
        expectNear(node->convertToNodeSpace(world), {10, 20});
        // The AR conversions measure from the anchor instead of the lower left corner, hence the
        // subtraction.
        const Point anchor = node->getAnchorPointInPoints();
        expectNear(node->convertToNodeSpaceAR(world), Point(10, 20) - anchor);
        expectNear(node->convertToWorldSpaceAR(Point(10, 20) - anchor), world);
    }
}

TEST_F(NodeTest, TheBoundingBoxLiesInTheParentAndCountsScaleAndAnchor)
{
    Node* node = Node::create();
    node->setContentSize({10, 20});
    node->setAnchorPoint({0.5f, 0});
    node->setPosition(100, 100);
    node->setScale(-2, 2);
    // The mirrored width still counts as positive, 10 * 2 = 20, and lies half to each side of x
    // 100. The anchor is at the bottom, so the height of 40 goes up from y 100.
    EXPECT_EQ(node->boundingBox(), Rect(90, 100, 20, 40));
}

TEST_F(NodeTest, ChildrenAreDrawnByDepthThenArrivalBehindAndBeforeTheirParent)
{
    Witness* parent = Witness::create("parent");
    // The extreme depths would give a wrong order if depths were compared by subtraction, which
    // overflows.
    const std::pair<const char*, int> children[] = {
        {"top", INT_MAX}, {"a", 0}, {"bottom", INT_MIN}, {"b", 0}, {"behind", -1}};
    for (const auto& [name, z] : children)
        parent->addChild(Witness::create(name), z);
    EXPECT_THAT(drawn(parent), ElementsAre("bottom", "behind", "parent", "a", "b", "top"));

    // After drawing, the children stand in drawing order, so index 2 is the third of them. At
    // depth 1 it passes b.
    parent->getChildren()[2]->setZOrder(1); // a
    EXPECT_THAT(drawn(parent), ElementsAre("bottom", "behind", "parent", "b", "a", "top"));
    parent->getChildren().back()->setVisible(false);
    parent->reorderChild(parent->getChildren()[0], 1);
    EXPECT_THAT(drawn(parent), ElementsAre("behind", "parent", "b", "a", "bottom"));
}

TEST_F(NodeTest, AddingToAStageEntersTheWholeFamilyInsideTheCall)
{
    Witness* parent = Witness::create("parent");
    parent->addChild(Witness::create("child"));
    stage->addChild(parent);
    EXPECT_THAT(heard, ElementsAre());
    // Leaves without cleanup and off stage, so the log stays empty for the entry below.
    stage->removeChild(parent, false);
    stage->onEnter();
    stage->addChild(parent, 0, 7);
    EXPECT_THAT(heard, ElementsAre("child enters", "parent enters", "child is in", "parent is in"));
    EXPECT_EQ(stage->getChildByTag(7), parent);

    heard.clear();
    stage->removeChildByTag(7);
    EXPECT_THAT(heard, ElementsAre("parent leaves", "child leaves", "parent is cleaned", "child is cleaned"));
    EXPECT_EQ(parent->getParent(), nullptr);
    // It has no parent any more, and asking again must do no harm.
    parent->removeFromParent();
}

TEST_F(NodeTest, ANodeMayLeaveOrBringOthersWhileItEnters)
{
    stage->onEnter();
    Witness* brief = Witness::create("brief");
    // It is gone before the entry is complete, so "is in" must not follow.
    brief->onEntering = [brief] { brief->removeFromParent(); };
    stage->addChild(brief);
    EXPECT_THAT(heard, ElementsAre("brief enters", "brief leaves", "brief is cleaned"));
    EXPECT_EQ(stage->getChildrenCount(), 0);

    // One that enters with its parent brings a sister, which enters once.
    Node* parent = Node::create();
    Witness* first = Witness::create("first");
    // Depth -1 sorts the sister before the one that is just entering. The walk over the children
    // must neither repeat first nor skip second. As the parent is already on stage, the sister
    // enters and arrives within this very call.
    first->onEntering = [parent] { parent->addChild(Witness::create("sister"), -1); };
    parent->addChild(first);
    parent->addChild(Witness::create("second"));
    heard.clear();
    stage->addChild(parent);
    EXPECT_THAT(heard, ElementsAre("first enters", "sister enters", "sister is in", "second enters",
                                   "first is in", "second is in"));
}

TEST_F(NodeTest, WhoLeavesTheFamilyWhileItEntersLivesUntilHisCallHasReturned)
{
    struct Frame : Holder
    {
        using Holder::hold;
    };
    stage->onEnter();
    // Runs once with the hook on entering and once with the one on arriving, chosen by pointer to
    // member.
    for (const auto when : {&Witness::onEntering, &Witness::onArriving})
    {
        auto* family = new Frame;
        family->autorelease();
        {
            // Emptied at the end of the block, after which the family alone holds the two
            // witnesses.
            const AutoreleasePool others; // or the test would keep them alive
            Witness* child = Witness::create("child");
            child->*when = [child]
            {
                // Gives up the family's reference while the child's own method is still running.
                // The next line reads the child's name, so it must stay alive until that method
                // returns.
                child->removeFromParent();
                heard.push_back(child->name + " has left");
            };
            family->addChild(child);
            Witness* held = Witness::create("held");
            held->*when = [held, family]
            {
                family->hold(nullptr);
                heard.push_back(held->name + " has left");
            };
            family->hold(held);
        }
        heard.clear();
        stage->addChild(family);
        EXPECT_THAT(heard, IsSupersetOf({"child has left", "held has left"}));
    }
}

TEST_F(NodeTest, WhatIsRemovedWhileDrawingIsNotDrawnAndWhatIsAddedWaits)
{
    Node* parent = Node::create();
    Witness* first = Witness::create("first");
    Witness* second = Witness::create("second");
    parent->addChild(first);
    parent->addChild(second);
    parent->addChild(Witness::create("third"));
    // Changes the list of children while it is being drawn: second loses its turn, fourth waits
    // for the next pass, and first goes although it is the one drawing.
    first->onDrawing = [=]
    {
        parent->removeChild(second, false);
        parent->addChild(Witness::create("fourth"));
        parent->removeChild(first, false);
    };
    EXPECT_THAT(drawn(parent), ElementsAre("first", "third"));
    EXPECT_THAT(drawn(parent), ElementsAre("third", "fourth"));
}

TEST_F(NodeTest, TimersRunOnStageAndMoveHouseWithTheNode)
{
    Witness* node = Witness::create("node");
    // Returns how many ticks one frame brought. After scheduling or entering, the tests let one
    // frame pass unchecked and judge the second.
    const auto frame = []
    {
        heard.clear();
        Scheduler::shared()->tick(1);
        return heard.size();
    };
    node->schedule(&Witness::tick);
    frame();
    EXPECT_EQ(frame(), 0u);
    stage->onEnter();
    stage->addChild(node);
    frame();
    EXPECT_EQ(frame(), 1u);

    Node* other = Node::create();
    stage->addChild(other);
    node->retain();
    // Without cleanup the timer is merely paused and goes on under the new parent. With cleanup,
    // as further down, it is dropped, and returning to the stage does not revive it.
    node->removeFromParent(false);
    EXPECT_EQ(frame(), 0u);
    other->addChild(node);
    node->release();
    EXPECT_EQ(frame(), 1u);
    node->removeFromParent();
    stage->addChild(node);
    EXPECT_EQ(frame(), 0u);
}

TEST_F(NodeTest, TheLastCleanFunctionRunsOnceAfterTheSubclassIsGone)
{
    struct Dying : Node
    {
        ~Dying() override { heard.push_back("destructor"); }
    };
    auto* node = new Dying();
    node->setCleanFunction([] { heard.push_back("replaced"); });
    // Replaces the first function, which is never called.
    node->setCleanFunction([] { heard.push_back("clean"); });
    stage->onEnter();
    stage->addChild(node);
    stage->removeAllChildren();
    // The reference from new still holds the node, so leaving the stage is not yet its end.
    EXPECT_THAT(heard, ElementsAre());
    node->release();
    // The subclass is already destroyed when the function runs, so it must not use anything that
    // belonged to it.
    EXPECT_THAT(heard, ElementsAre("destructor", "clean"));
}

TEST_F(NodeTest, RecordsAreNodesByValue)
{
    struct Record : Node
    {
        int level = 0;
    };
    Record record;
    record.level = 3;
    record.setTag(5);
    stage->addChild(&record);
    // Copies are made from a record that is on stage. They take over its data and tag, but not its
    // parent, and each starts with a reference count of its own.
    std::vector<Record> all(3, record);
    EXPECT_EQ(all[2].level, 3);
    EXPECT_EQ(all[2].getTag(), 5);
    EXPECT_EQ(all[2].getParent(), nullptr);
    EXPECT_EQ(all[2].retainCount(), 1u);
    // The record lives on the stack and has to leave before it goes out of scope, or the stage
    // would keep a pointer to it.
    record.removeFromParent();
}

TEST_F(NodeTest, ColoursReachChildrenOnlyWhereTheyCascade)
{
    LayerColor* parent = LayerColor::create({255, 255, 255, 255}, 10, 10);
    LayerColor* child = LayerColor::create({255, 100, 255, 100}, 10, 10);
    parent->addChild(child);
    parent->setOpacity(127);
    EXPECT_EQ(child->getDisplayedOpacity(), 100);
    parent->setCascadeOpacityEnabled(true);
    // 100 * 127 / 255 is 49.8 and is cut to 49. The child's own opacity stays 100, so the
    // displayed value can be worked out anew at any time.
    EXPECT_EQ(child->getDisplayedOpacity(), 49);
    EXPECT_EQ(child->getOpacity(), 100);
    parent->setCascadeColorEnabled(true);
    parent->setColor({255, 51, 0});
    // Each channel is multiplied by the parent's: 100 * 51 / 255 = 20 for green, and 0 for blue.
    EXPECT_EQ(child->getDisplayedColor(), (Color3B{255, 20, 0}));
    stage->addChild(Node::create());
    child->removeFromParent();
    stage->addChild(child);
    // The stage does not cascade, so under it the child shows its own values again and nothing of
    // the former parent's remains.
    EXPECT_EQ(child->getDisplayedOpacity(), 100);
    EXPECT_EQ(child->getDisplayedColor(), child->getColor());
}
