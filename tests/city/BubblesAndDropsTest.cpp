/*
 * Checks small views laid over the scene: bubbles with an arrow, falling drops, notices of gains
 * and a talk. Apart from the talk, which opens as a popup, show() adds them to the running scene,
 * where their animations can play. The tests let time pass and look at position, opacity,
 * visibility or the number of children. Several views remove themselves, so a test that still
 * needs one afterwards holds it in a CCSafeObject.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/PopupViewController.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Scene.h"
#include "kit/Game.h"
#include "view/guiExt/DropRdCCB.h"
#include "view/guiExt/DropSacrificeAnim.h"
#include "view/guiExt/FlyCBuildTitleView.h"
#include "view/guiExt/FlyCBuildView.h"
#include "view/guiExt/NpcTalkView.h"
#include "view/guiExt/PassingNotice.h"
#include "view/popup/alliance/AllianceIntroTip.h"

class BubblesAndDrops : public Game
{
protected:
    template <class T>
    T* show(T* node)
    {
        // The scene keeps the node from here on. The returned pointer is good only as long as the
        // scene, or a CCSafeObject of the test, holds on to it.
        node->setPosition(320, 568);
        scene()->addChild(node);
        return node;
    }
    /** The tip's parts: the place for touches, the bubble, its text and the arrow. */
    template <class T>
    static T* part(Node* tip)
    {
        // The first child of the wanted class or one derived from it wins; null when there is
        // none.
        for (Node* child : tip->getChildren())
        {
            if (T* found = dynamic_cast<T*>(child))
                return found;
        }
        return nullptr;
    }
};

TEST_F(BubblesAndDrops, ABubbleLiesBesideWhatItsArrowMarks)
{
    // The offset moves the arrow along the bubble's edge: -80 becomes its x when the bubble is
    // below, 10 its y when the bubble is on the left. Direction 7 is none of the four and must
    // behave like tipAbove.
    const struct
    {
        int direction;
        Point bubble; // in which direction it lies
        int offset;
        Point arrow;
    } cases[] = {{tipAbove, {0, 1}, 0, {0, -5}},
                 {tipBelow, {0, -1}, -80, {-80, -5}},
                 {tipLeft, {-1, 0}, 10, {0, 10}},
                 {tipRight, {1, 0}, 0, {0, 0}},
                 {7, {0, 1}, 0, {0, -5}}};
    for (const auto& each : cases)
    {
        auto* tip =
            show(AllianceIntroTip::createAutoAdjust(static_cast<AllianceIntroTip_Direction>(each.direction),
                                                    "Tap here to help your allies", 300, each.offset));
        const Point place = part<CCLabelQJ>(tip)->getPosition();
        // Only the side is compared, as -1, 0 or 1 on each axis, because the distance depends on
        // the size of the bubble.
        EXPECT_EQ(Point(place.x > 0   ? 1
                        : place.x < 0 ? -1
                                      : 0,
                        place.y > 0   ? 1
                        : place.y < 0 ? -1
                                      : 0),
                  each.bubble);
        Node* arrow = part<Sprite>(tip);
        EXPECT_EQ(arrow->getPosition(), each.arrow);
        // Its tip, at the lower edge of the picture, looks away from the bubble.
        const Point way = arrow->nodeToParentTransform().apply(Point(20, 0)) - arrow->getPosition();
        // The dot product is negative when the two directions are opposed. For a bubble above, (0,
        // 1), it is the y of the arrow's way, which must point down by more than 1, so a rounding
        // error cannot pass.
        EXPECT_LT(way.x * each.bubble.x + way.y * each.bubble.y, -1);
        tip->removeFromParent();
    }
}

TEST_F(BubblesAndDrops, ABubbleBlinksAndChangesItsTextWhileHidden)
{
    auto* tip = show(AllianceIntroTip::createAutoAdjust(tipAbove, "Short", 0, 0));
    const float narrow = tip->getContentSize().width;
    // The new text is in place at once, without waiting for the first blink, and the bubble grows
    // to fit it.
    tip->setAutoChangeText({"107509"}, 3, 5);
    EXPECT_STREQ(part<CCLabelQJ>(tip)->getString(), "Experience");
    EXPECT_GT(tip->getContentSize().width, narrow);
    // Added up, the looks fall at 4.9, 5.4, 8.2, 8.7, 13.4 and 14.1 seconds: visible for the first
    // 5, hidden for about 3, then visible again. The half seconds between leave room for the
    // fading.
    const struct
    {
        Seconds time;
        int opacity;
    } steps[] = {{4900ms, 255}, {500ms, 0}, {2800ms, 0}, {500ms, 255}, {4700ms, 255}, {700ms, 0}};
    for (const auto& step : steps)
    {
        pass(step.time);
        EXPECT_EQ(part<CCLabelQJ>(tip)->getOpacity(), step.opacity);
    }
    // This reference keeps the tip alive while it has no parent. Removal without cleanup leaves
    // its actions and timers in place, and they must go on working once it is added again.
    const CCSafeObject<Node> kept = tip;
    tip->removeFromParent(false);
    scene()->addChild(tip);
    pass(10s);
}

TEST_F(BubblesAndDrops, DropsRemoveThemselves)
{
    // Each drop is measured against this count: still there after 2.5 seconds, gone after 3.2.
    // After that its pointer must not be used.
    const int before = scene()->getChildrenCount();
    for (const int type : {0, 1, 2, 3, 4, 5})
    {
        auto* drop = show(DropRdCCB::create(type));
        // Type 5 is started by hand; the others play on their own.
        if (type == 5)
            drop->onPlayDrop();
        pass(2500ms);
        EXPECT_EQ(scene()->getChildrenCount(), before + 1) << type;
        pass(700ms);
        EXPECT_EQ(scene()->getChildrenCount(), before) << type;
    }
}

TEST_F(BubblesAndDrops, APrayerDropsAsMuchAsItWasMultiplied)
{
    // A multiplier without pictures of its own, such as 3, drops nothing.
    const struct
    {
        int multiplier;
        int pictures;
    } cases[] = {{1, 3}, {2, 6}, {5, 10}, {10, 15}, {3, 0}};
    for (const auto& each : cases)
    {
        auto* drop = show(DropSacrificeAnim::create(each.multiplier % 5, each.multiplier));
        int pictures = 0;
        // All fifteen places are counted each time, so pictures in the places of another
        // multiplier would spoil the sum.
        for (const char* place :
             {"10_1_1", "10_1_2", "10_1_3", "10_2_1", "10_2_2", "10_2_3", "10_5_1", "10_5_2", "10_5_3",
              "10_5_4", "10_10_1", "10_10_2", "10_10_3", "10_10_4", "10_10_5"})
            pictures += node(drop, std::string("m_dropNode") + place)->getChildrenCount();
        EXPECT_EQ(pictures, each.pictures);
        pass(1500ms);
        picture("DropSacrificeAnim" + std::to_string(each.multiplier));
        // After 3 seconds a finished drop has left the scene, and without this reference asking
        // for its parent would touch a deleted node. The one for 3 stays, so the test removes it.
        const CCSafeObject<Node> kept = drop;
        pass(1500ms);
        EXPECT_EQ(drop->getParent() != nullptr, each.multiplier == 3);
        drop->removeFromParent();
    }
}

TEST_F(BubblesAndDrops, ANoticeTellsWhatWasGained)
{
    auto* titled = show(FlyCBuildTitleView::create());
    auto* plain = show(FlyCBuildView::create());
    EXPECT_FALSE(titled->isVisible());

    // A line with a gain of 0 is hidden. Two lines share the room at 30 and -30, a single one
    // moves to the middle at 0.
    const struct
    {
        int exp;
        int power;
        const char* expText; // null when hidden
        float expHeight;
        const char* powerText;
        float powerHeight;
    } cases[] = {{120, 0, "+120", 0, nullptr, 0},
                 {12500, 7, "+12,500", 30, "+7", -30},
                 {0, 9, nullptr, 0, "+9", 0},
                 {0, 0, nullptr, 0, nullptr, 0}};
    // Height and text are compared only for a visible line; a null value asks for nothing but that
    // it is hidden.
    const auto expectLine = [&](Node* view, const std::string& kind, const char* value, float height)
    {
        const Node* line = node(view, "m_" + kind + "ItemNode");
        EXPECT_EQ(line->isVisible(), value != nullptr);
        if (!value)
            return;
        EXPECT_EQ(line->getPositionY(), height);
        EXPECT_EQ(text(view, "m_" + kind + "Value"), value);
    };
    for (const auto& each : cases)
    {
        titled->onShowInfo("Barracks level 7", each.exp, each.power);
        EXPECT_TRUE(titled->isVisible());
        expectLine(titled, "exp", each.expText, each.expHeight);
        expectLine(titled, "power", each.powerText, each.powerHeight);
    }
    // The plain notice leaves the titled one on screen when it shows experience, but hides it when
    // it shows power.
    plain->onShowInfo(1, 0);
    EXPECT_TRUE(titled->isVisible());
    plain->onShowPowerInfo(-2500);
    EXPECT_FALSE(titled->isVisible());
    expectLine(plain, "power", "-2,500", 0);
    // Here 0 is written out as "+0", whereas onShowInfo hides the line.
    plain->onShowPowerInfo(0);
    expectLine(plain, "power", "+0", 0);
    post(PassingNotice::removeAllHint);
    EXPECT_FALSE(plain->isVisible());
}

TEST_F(BubblesAndDrops, ATalkEndsWithATap)
{
    // Held by a CCSafeObject because the tap below closes the popup, which may otherwise delete it
    // while the test still has the pointer.
    const CCSafeObject<NpcTalkView> talk =
        open<NpcTalkView>("My lord, the granaries are full. Now is the time to train more soldiers.");
    EXPECT_EQ(node(talk, "m_txtNode")->getPositionX(), 0);
    EXPECT_EQ(top(), talk);
    // A single tap has to be enough: the count of open popups is checked with no time passed in
    // between.
    touch({600, 1000});
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}
