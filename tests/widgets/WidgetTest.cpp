/*
 * Tests a set of widgets by touching them, setting their values and measuring what they draw. The
 * Widgets fixture registers plain white frames under fixed names, so that positions and widths can
 * be worked out from known sizes. Clipping and page dots are drawn into a small picture, and
 * seen() returns the bounds of its opaque pixels. Touch handling is checked through a button
 * underneath or through listeners that record messages in order. Many tests run a table of cases
 * on one widget, so a case may depend on the state that the one before it left.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCClipSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCModelLayer.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Ext/GUI/CCScrollLayer.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CCStarBar.h"
#include "Ext/GUI/CCTouchNode.h"
#include "Ext/GUI/CheckBox.h"
#include "Ext/GUI/ClippingNodeExt.h"
#include "Ext/GUI/MRProgressBar.h"
#include "Ext/GUI/RGBTest.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/draw/ClippingNode.h"
#include "engine/draw/Image.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/input/Touch.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace
{
/** With white frames of the sizes that the tests count with. */
class Widgets : public Screen
{
protected:
    // The base screen is set up first and torn down last, so the frames are added and removed
    // while it still stands.
    void SetUp() override
    {
        Screen::SetUp();
        for (const auto& [name, size] : std::initializer_list<std::pair<const char*, Size>>{
                 {"green_yes.png", {50, 50}},
                 {"icon_xingxing01.png", {60, 60}},
                 {"icon_xingxing02.png", {60, 60}},
                 {"huadongtiao1.png", {62, 62}},
                 {"huadongtiao3.png", {120, 26}},
                 {"huadongtiao4.png", {100, 22}},
                 {"box.png", {60, 60}},
                 {"cap.png", {10, 20}},
             })
            SpriteFrameCache::shared()->addSpriteFrame(white(size), name);
    }
    void TearDown() override
    {
        SpriteFrameCache::shared()->removeSpriteFrames();
        Screen::TearDown();
    }

    static SpriteFrame* white(const Size& size)
    {
        // Made at the first call and held for the rest of the run, so the frames of all tests
        // share it and clearing the frame cache does not lose it.
        static Texture* const texture = []
        {
            const std::vector<unsigned char> pixels(128 * 128 * 4, 255);
            auto* made = new Texture;
            made->initWithData(pixels.data(), true, 128, 128, Size(128, 128));
            return made;
        }();
        return SpriteFrame::createWithTexture(texture, Rect({}, size));
    }
    template <class T>
    T* add(T* node, const Point& place)
    {
        node->setPosition(place);
        scene()->addChild(node);
        return node;
    }
    Button* button(const Point& place)
    {
        return add(Button::create(NineSprite::createWithSpriteFrame(white({100, 100}))), place);
    }
    // Width and height of the picture that seen() draws into. What lies beyond is cut off, so
    // expected bounds have to fit between 0 and 40.
    static constexpr int side = 40;
    /** What is drawn of the node, as left, bottom, width and height. */
    static Rect seen(Node* node)
    {
        RenderTexture* target = RenderTexture::create(side, side);
        target->beginWithClear(0, 0, 0, 0);
        target->drawNode(node);
        target->end();
        const unsigned char* pixels = target->newImage()->getData();
        int left = side, right = -1, top = side, bottom = -1;
        for (int i = 0; i < side * side; ++i)
        {
            // Pixels that are less than half opaque count as not drawn, so a faint edge does not
            // widen the bounds.
            if (pixels[4 * i + 3] < 128)
                continue;
            left = std::min(left, i % side);
            right = std::max(right, i % side);
            top = std::min(top, i / side);
            bottom = std::max(bottom, i / side);
        }
        // No pixel was opaque enough, and the starting values would give a meaningless rectangle.
        if (right < 0)
            return {};
        // The picture's rows run from the top down, while the result counts from the bottom up. A
        // shape at height 8 that is 10 high fills rows 22 to 31; bottom is then 31, and 40 - 1 -
        // 31 gives 8 again.
        return Rect(static_cast<float>(left), static_cast<float>(side - 1 - bottom),
                    static_cast<float>(right - left + 1), static_cast<float>(bottom - top + 1));
    }
    /** Whether a finger there presses the button, which lies in the middle of the screen. */
    bool reaches(Button* below, const Point& place = {320, 568})
    {
        // The state is read while the finger is down, and the finger is lifted before returning so
        // that the next call starts with none on the screen.
        land({place});
        const bool pressed = below->isPushed();
        lift();
        return pressed;
    }
};
} // namespace

TEST_F(Widgets, AModalLayerHidesWhatLiesBelowWhileItShows)
{
    Button* below = button({320, 568});
    below->setTouchPriority(2);
    Node* holder = add(Node::create(), {});
    CCModelLayerColor* layer = CCModelLayerColor::create();
    holder->addChild(layer);
    std::vector<Point> ends;
    layer->setTouchFunction([&](Touch* touch) { ends.push_back(touch->getLocation()); });
    EXPECT_FALSE(reaches(below));
    EXPECT_THAT(ends, ElementsAre(Point(320, 568)));

    // The parent is hidden, not the layer itself, so the layer has to look at its ancestors to
    // know whether it shows.
    holder->setVisible(false);
    EXPECT_TRUE(reaches(below));
    holder->setVisible(true);
    layer->setContentSize({640, 500}); // ends below the button
    EXPECT_TRUE(reaches(below));
    // The layer still ends at 500 and the finger lands at 568, so with this switched off it holds
    // back touches outside its own area too.
    layer->setRestraintTouchInside(false);
    EXPECT_FALSE(reaches(below));
    // The button has priority 2 and the lower number is served first, so at 3 the layer comes too
    // late to hold the touch back.
    layer->setTouchPriority(3);
    EXPECT_TRUE(reaches(below));
    // Of the five touches so far the layer held back two, the first and the fourth, and its
    // function ran for just those.
    EXPECT_EQ(ends.size(), 2u);

    holder->removeAllChildren();
    holder->addChild(CCModelLayer::create());
    EXPECT_FALSE(reaches(below));
}

TEST_F(Widgets, ATouchNodeFeelsADiamond)
{
    auto* node = autoreleased(new CCTouchNode);
    node->init(100, 50);
    Touch corner(0, {50, 0});
    // The same point counts as inside once the node stands in the scene, as the third case below
    // shows.
    EXPECT_FALSE(node->touchedInside(&corner)); // nowhere yet
    add(node, {});
    // The node is 100 by 50, so a point is inside while |x| / 50 + |y| / 25 is at most 1. At (25,
    // 12) that is 0.98 and at (25, 13) it is 1.02; the corner (50, 0) gives exactly 1 and counts.
    // Scale 2 doubles both halves: (90, 2) gives 0.9 + 0.04. At scale 0 just the centre is left,
    // with no trouble from dividing by zero.
    const struct
    {
        Point place;
        float scale;
        bool inside;
    } cases[] = {{{25, 12}, 1, true},   {{25, 13}, 1, false}, {{50, 0}, 1, true}, {{0, 26}, 1, false},
                 {{-25, -12}, 1, true}, {{90, 2}, 2, true},   {{0, 0}, 0, true},  {{1, 0}, 0, false}};
    for (const auto& [place, scale, inside] : cases)
    {
        node->setScale(scale);
        Touch touch(0, place);
        EXPECT_EQ(node->touchedInside(&touch), inside) << place.x << ", " << place.y << " at " << scale;
    }
}

namespace
{
class BoxListener : public RefObject
{
public:
    BoxListener()
    {
        auto* center = CCSafeNotificationCenter::sharedNotificationCenter();
        center->addObserver(this, &BoxListener::onSelect, CheckBox::selectMessage);
        center->addObserver(this, &BoxListener::onUnselect, CheckBox::unselectMessage);
    }
    // The listener lives on the test's stack, so it has to leave the centre before it goes, or
    // later messages would reach a dead object.
    ~BoxListener() override
    {
        auto* center = CCSafeNotificationCenter::sharedNotificationCenter();
        center->removeObserver(this, CheckBox::selectMessage);
        center->removeObserver(this, CheckBox::unselectMessage);
    }
    void onSelect(RefObject* box) { heard.emplace_back(box, true); }
    void onUnselect(RefObject* box) { heard.emplace_back(box, false); }
    // Hands over the messages and leaves the list empty, so that a check sees just what came since
    // the last one.
    std::vector<std::pair<RefObject*, bool>> take() { return std::exchange(heard, {}); }

    std::vector<std::pair<RefObject*, bool>> heard;
};
} // namespace

TEST_F(Widgets, ACheckBoxTellsEverySetting)
{
    BoxListener listener;
    CheckBox* box = add(CheckBox::create(false, "box.png"), {300, 300});
    const std::pair<RefObject*, bool> ticked(box, true);
    const std::pair<RefObject*, bool> unticked(box, false);
    touch({300, 300});
    EXPECT_TRUE(box->isSelected());
    EXPECT_THAT(listener.take(), ElementsAre(ticked));
    // The box is ticked already, yet the message must come again: it tells of the setting, not of
    // a change.
    box->setSelect(true);
    EXPECT_THAT(listener.take(), ElementsAre(ticked));

    // This bars ticking but not unticking: the first touch still clears the box, and the second
    // does nothing and sends nothing.
    box->setCanSelect(false);
    touch({300, 300});
    EXPECT_THAT(listener.take(), ElementsAre(unticked));
    touch({300, 300});
    EXPECT_FALSE(box->isSelected());
    EXPECT_THAT(listener.take(), IsEmpty());
}

namespace
{
class PageListener : public CCScrollLayerDelegate
{
public:
    void scrollLayerDidBeginSliding(CCScrollLayer*) override { calls.emplace_back("slides"); }
    void scrollLayerDidMoveToPage(CCScrollLayer*, int page) override
    {
        calls.push_back("page " + std::to_string(page));
    }
    std::vector<std::string> take() { return std::exchange(calls, {}); }

    // Both kinds of message go into one list, so that a test can check their order as well.
    std::vector<std::string> calls;
};

class Pages : public Widgets
{
protected:
    CCScrollLayer* layer(int count)
    {
        auto* pages = ValueArray::create();
        for (int i = 0; i < count; ++i)
            pages->add(Layer::create());
        // The 40 is taken off the width of 640, so pages lie 600 apart and page 2 stands at -1200.
        CCScrollLayer* made = CCScrollLayer::nodeWithLayers(pages, 40);
        made->setDelegate(&listener);
        scene()->addChild(made);
        return made;
    }
    void swipe(float way) { drag({320, 300}, {320 + way, 300}, 200ms); }

    PageListener listener;
};
} // namespace

TEST_F(Pages, ASwipeTurnsThePageWhenItIsLongEnough)
{
    CCScrollLayer* pages = layer(3);
    // A way of 25 is too short to slide, 60 slides but falls back, and 100 turns the page. Past
    // the first or last page the layer returns to where it was, and even a way of 900 turns one
    // page, not two.
    const struct
    {
        int from;
        float way;
        int to;
        bool slides;
    } cases[] = {{0, -25, 0, false}, {0, -60, 0, true}, {0, -100, 1, true}, {1, 100, 0, true},
                 {2, -200, 2, true}, {0, 200, 0, true}, {0, -900, 1, true}};
    for (const auto& [from, way, to, slides] : cases)
    {
        pages->selectPage(from);
        // Throws away what selectPage() may have told, so that just the messages of the swipe are
        // compared.
        listener.take();
        swipe(way);
        EXPECT_EQ(pages->getCurrentScreen(), to) << "from " << from << " by " << way;
        // Gives the page time to glide into place before its position and the arrival message are
        // checked.
        pass(400ms);
        EXPECT_EQ(pages->getPosition(), Point(static_cast<float>(-600 * to), 0));
        const std::string arrival = "page " + std::to_string(to);
        if (slides)
            EXPECT_THAT(listener.take(), ElementsAre("slides", arrival));
        else
            EXPECT_THAT(listener.take(), ElementsAre(arrival));
    }
}

TEST_F(Pages, ASwipeTakesTheFingerFromTheButtons)
{
    for (const bool steals : {true, false})
    {
        CCScrollLayer* pages = layer(2);
        pages->setStealTouches(steals);
        auto* page = dynamic_cast<Node*>(pages->getPages()->get(0));
        Button* onPage = Button::create(NineSprite::createWithSpriteFrame(white({600, 600})));
        onPage->setPosition(320, 300);
        onPage->setTouchPriority(2);
        page->addChild(onPage);
        land({{320, 300}});
        // After 20 the button still holds the finger in both rounds. At 70 the layer takes it away
        // if it steals touches; otherwise the button stays pressed while the page turns all the
        // same.
        slide({{300, 300}});
        EXPECT_TRUE(onPage->isPushed());
        slide({{250, 300}});
        EXPECT_EQ(onPage->isPushed(), !steals);
        slide({{150, 300}});
        lift();
        EXPECT_EQ(pages->getCurrentScreen(), 1);
        pages->removeFromParent();
    }
}

TEST_F(Pages, LeavingInMidSwipeSetsTheFingerFree)
{
    CCScrollLayer* pages = layer(2);
    // Keeps the layer alive while it has no parent. The matching release comes after the scene
    // holds it again.
    pages->retain();
    land({{320, 300}});
    slide({{200, 300}});
    pages->removeFromParent(false);
    lift();
    // The half-done swipe of 120 must not leave the page out of place, and the swipe further down
    // shows that the layer no longer waits for the old finger.
    EXPECT_EQ(pages->getPosition(), Point());
    scene()->addChild(pages);
    pages->release();
    swipe(-100);
    EXPECT_EQ(pages->getCurrentScreen(), 1);
}

TEST_F(Pages, HaveDotsThatStay)
{
    CCScrollLayer* pages = layer(3);
    pages->setPagesIndicatorPosition({20, 10});
    for (const int page : {0, 2})
    {
        pages->selectPage(page);
        // The pages are empty layers, so just the dots are drawn. Their bounds must be the same on
        // page 2, where the layer itself stands at -1200, so the dots have to make up for its
        // movement.
        EXPECT_EQ(seen(pages), Rect(10, 8, 19, 4));
    }
    pages->setShowPagesIndicator(false);
    EXPECT_EQ(seen(pages), Rect());
}

TEST_F(Pages, ComeAndGo)
{
    CCScrollLayer* pages = layer(1);
    Layer* last = Layer::create();
    // A number past the end puts the page last: with one page there already it becomes page 1, at
    // 600.
    pages->addPage(last, 99);
    EXPECT_EQ(last->getPosition(), Point(600, 0));
    pages->selectPage(1);
    // The page being shown is taken away, so the layer has to fall back to the one before it.
    pages->removePage(last);
    EXPECT_FALSE(last->getParent());
    EXPECT_EQ(pages->getCurrentScreen(), 0);
    // The message has to be announced before the call that causes it. Once the last page is gone
    // there is no page 0 to move to; number 7 does not exist either and must change nothing.
    expectLog("CCScrollLayer::moveToPage: 0 - wrong page number");
    pages->removePageWithNumber(0);
    pages->removePageWithNumber(7);
    EXPECT_EQ(pages->getTotalScreens(), 0);
    swipe(-100);

    expectLog("Ext/GUI/CCScrollLayer function:initWithLayers");
    EXPECT_FALSE(CCScrollLayer::nodeWithLayers(nullptr, 0));
}

TEST_F(Widgets, ASliderKeepsItsThumbOffTheEnds)
{
    NineSprite* ground = NineSprite::createWithSpriteFrameName("huadongtiao3.png");
    ground->setContentSize({300, 26});
    Sprite* progress = Sprite::createWithSpriteFrameName("huadongtiao4.png");
    Sprite* thumb = Sprite::createWithSpriteFrameName("huadongtiao1.png");
    CCSliderBar* slider = add(CCSliderBar::createSlider(ground, progress, thumb), {320, 568});
    slider->setLimitMoveValue(10);
    slider->setProgressScaleX(2);
    // The ground is 300 wide and 10 is kept free at both ends, so the thumb runs from 10 to 290: a
    // half gives 10 + 280 / 2 = 150. The progress is stretched to twice the share. In the last two
    // cases the range is empty, and the slider must still settle at one end: full for 1 of 1,
    // empty for 0 of 0.
    const struct
    {
        float least;
        float most;
        float value;
        float thumbX;
        float scale;
    } cases[] = {
        {0, 1, 0, 10, 0}, {0, 1, 0.5f, 150, 1}, {0, 1, 1, 290, 2}, {1, 1, 1, 290, 2}, {0, 0, 0, 10, 0}};
    for (const auto& [least, most, value, thumbX, scale] : cases)
    {
        slider->setMinimumValue(least);
        slider->setMaximumValue(most);
        slider->setValue(value);
        EXPECT_FLOAT_EQ(thumb->getPositionX(), thumbX) << value << " of " << most;
        EXPECT_FLOAT_EQ(progress->getScaleX(), scale);
    }
    // A finger puts the thumb under itself.
    slider->setMaximumValue(1);
    // The touch hits the middle of the slider, which is half of its range. The maximum had to go
    // back to 1 first, since the last case left an empty range.
    touch({320, 568});
    EXPECT_FLOAT_EQ(slider->getValue(), 0.5f);
    EXPECT_FALSE(CCSliderBar::createSlider(nullptr, progress, thumb));
}

namespace
{
/** One letter a star: dark, lit, blinking, or big while it bursts. */
std::string starsOf(CCStarBar* bar)
{
    std::string text;
    for (Node* holder : bar->getChildren())
    {
        if (holder->getChildren().empty())
            continue;
        Node* star = holder->getChildren().front();
        const bool isBig = star->getScaleX() > 1.01f;
        // The order of the tests matters: a hidden star is dark whatever else it does, and a big
        // one counts as bursting even while an action runs on it.
        text += !holder->isVisible() ? '.' : isBig ? 'B' : star->numberOfRunningActions() ? 'b' : 'L';
    }
    return text;
}
} // namespace

TEST_F(Widgets, StarsBlinkAndBurst)
{
    CCStarBar* bar = add(CCStarBar::createStarBar(5), {100, 100});
    // The star with the given number blinks and those before it are lit. Going from 3 to 4 makes
    // the third burst before the fourth starts to blink. The flag makes the last star burst and
    // stay lit. Star 1 with progress 0 leaves the bar as it was, dark at the start and full at the
    // end, and so does a number beyond 5 on a full bar.
    const struct
    {
        int stars;
        float progress;
        bool full;
        const char* during;
        const char* after;
    } steps[] = {{0, 50, false, ".....", "....."}, {1, 0, false, ".....", "....."},
                 {3, 40, false, "LLb..", "LLb.."}, {3, 60, false, "LLb..", "LLb.."},
                 {4, 0, false, "LLB..", "LLLb."},  {1, 5, false, "b....", "b...."},
                 {5, 10, false, "b..B.", "LLLLb"}, {5, 20, true, "LLLLB", "LLLLL"},
                 {9, 0, false, "LLLLL", "LLLLL"},  {1, 0, false, "LLLLL", "LLLLL"}};
    for (const auto& [stars, progress, full, during, after] : steps)
    {
        bar->setProgress(stars, progress, full);
        // After 200 ms a burst is still under way; after 400 ms more it is over and the stars have
        // settled.
        pass(200ms);
        const std::string now = starsOf(bar);
        // A star that bursts without being lit yet can't be seen.
        if (stars != 5 || full)
            EXPECT_EQ(now, during) << stars << " stars, " << progress;
        pass(400ms);
        EXPECT_EQ(starsOf(bar), after) << stars << " stars, " << progress;
    }
    EXPECT_TRUE(CCStarBar::createStarBar(0));
    EXPECT_TRUE(CCStarBar::createStarBar(-3));
}

TEST_F(Widgets, AProgressBarHasTheWidthOfItsShare)
{
    NineSprite* bar = NineSprite::createWithSpriteFrameName("huadongtiao4.png", {20, 5, 20, 5});
    MRProgressBar* progress =
        add(MRProgressBar::create(bar, nullptr, "cap.png", {220, 22}, true), {100, 100});
    progress->setBarOff(10, 0);
    // The offset of 10 is taken off both ends of 220, so a full bar is 200 wide and 0.3 gives 60.
    // The order of the cases matters for the parts: the first cap comes with the first share above
    // 0, the second with the full bar, and both stay when the share falls again. A share below 0
    // counts as 0.
    const struct
    {
        float share;
        float width;
        size_t parts; // the bar and its caps
    } cases[] = {{0, 0, 1},   {0.3f, 60, 2}, {0.05f, 10, 2}, {0.6f, 120, 2},
                 {1, 200, 3}, {0.1f, 20, 3}, {-1, 0, 3}};
    for (const auto& [share, width, parts] : cases)
    {
        progress->changeProgressBar(share);
        EXPECT_FLOAT_EQ(bar->boundingBox().size.width, width) << share;
        EXPECT_EQ(progress->getChildren().size(), parts) << share;
    }
    EXPECT_EQ(progress->getChildByTag(3)->boundingBox(), Rect(0, 0, 10, 20));
    // The second cap begins where the full bar ends, at 10 + 200.
    EXPECT_EQ(progress->getChildByTag(4)->boundingBox(), Rect(210, 0, 10, 20));
    progress->setData(bar, nullptr, "cap.png", {5, -5}, false); // too narrow for its caps
    progress->changeProgressBar(1);
    EXPECT_FLOAT_EQ(bar->boundingBox().size.width, 0);
}

namespace
{
class Clipped : public Widgets
{
protected:
    // Larger than the picture that seen() draws into, so the bounds that are found come from the
    // clipping and not from the sprite.
    static Sprite* large() { return Sprite::createWithSpriteFrame(white({100, 100})); }
};
} // namespace

TEST_F(Clipped, ANodeShowsItsChildrenInItsRectangleOnly)
{
    CCClipNode* outer = CCClipNode::create(20, 10);
    outer->setPosition(5, 8);
    outer->addChild(large());
    EXPECT_EQ(seen(outer), Rect(5, 8, 20, 10));
    outer->setScale(0.5f);
    EXPECT_EQ(seen(outer), Rect(5, 8, 10, 5));
    outer->setScale(1);

    // One in another shows only where both do, and what comes after it is still clipped.
    CCClipNode* inner = CCClipNode::create(30, 30);
    // The inner node covers 15 to 45 across and 8 to 38 up, the outer one 5 to 25 and 8 to 18.
    // They share 15 to 25 and 8 to 18, which is the 10 by 10 expected below.
    inner->setPosition(10, 0);
    inner->addChild(large());
    outer->removeAllChildren();
    outer->addChild(inner);
    EXPECT_EQ(seen(outer), Rect(15, 8, 10, 10));
    outer->addChild(large());
    EXPECT_EQ(seen(outer), Rect(5, 8, 20, 10));

    // An empty or negative size must hide everything; it must not be taken to mean that nothing is
    // clipped.
    for (const Size& size : {Size(0, 0), Size(-20, 10), Size(20, 0)})
    {
        CCClipNode* none = CCClipNode::create(size);
        none->addChild(large());
        EXPECT_EQ(seen(none).size, Size()) << size.width << " x " << size.height;
    }
}

TEST_F(Clipped, ASpriteShowsAShareFromOneSide)
{
    using enum ClipProgressDirection;
    // The sprite covers 10 to 30 both ways. A quarter from the left is 5 wide at 10, from the
    // right 5 wide at 25. With "all" the share has no effect, so even 0 shows the whole sprite.
    // Shares above 1 show all of it and those below 0 nothing.
    const struct
    {
        ClipProgressDirection direction;
        float share;
        Rect shown;
    } cases[] = {{all, 0, {10, 10, 20, 20}},
                 {left, 0, {}},
                 {left, 0.25f, {10, 10, 5, 20}},
                 {right, 0.25f, {25, 10, 5, 20}},
                 {bottom, 0.5f, {10, 10, 20, 10}},
                 {top, 0.5f, {10, 20, 20, 10}},
                 {left, 1, {10, 10, 20, 20}},
                 {right, 7, {10, 10, 20, 20}},
                 {top, -1, {}}};
    CCClipSprite* sprite = CCClipSprite::createWithSpriteFrame(white({20, 20}));
    sprite->setPosition(20, 20);
    for (const auto& [direction, share, shown] : cases)
    {
        sprite->setProgressDirection(direction);
        // The direction decides which of the two shares is used, so both are set to suit every
        // row.
        sprite->setProgressX(share);
        sprite->setProgressY(share);
        EXPECT_EQ(seen(sprite), shown) << static_cast<int>(direction) << " by " << share;
    }
    expectLog("CCClipSprite error: error direction!");
    sprite->setProgressDirection(static_cast<ClipProgressDirection>(5));
    EXPECT_EQ(seen(sprite), Rect());
    EXPECT_FALSE(CCClipSprite::createWithSpriteFrame(nullptr));
}

TEST_F(Clipped, APictureIsWipedInAndGoesOnFromWhereItWas)
{
    using enum ClipProgressDirection;
    CCClipSprite* sprite = add(CCClipSprite::createWithSpriteFrame(white({20, 20})), {});
    sprite->setProgressX(0.5f);
    // The first wipe goes on from the 0.5 set above: half way it is at 0.5 + 0.25. The other two
    // begin at 0, though the share stood at 1 before, so a delta of 1.5 is at 0.75 half way. Its
    // end of 1.5 is kept as it is, not cut to 1.
    const struct
    {
        ClipProgressDirection direction;
        float delta;
        float half;
        float end;
    } cases[] = {{left, 0.5f, 0.75f, 1}, {right, 1, 0.5f, 1}, {left, 1.5f, 0.75f, 1.5f}};
    for (const auto& [direction, delta, half, end] : cases)
    {
        sprite->runAction(CCProgressAppear::create(1, direction, delta));
        // Lets the action start before time is counted, so that the 500 ms below fall on the
        // middle of its one second.
        frame(); // stands at its beginning
        pass(500ms);
        EXPECT_NEAR(sprite->getProgressX(), half, 0.01f);
        pass(600ms);
        EXPECT_FLOAT_EQ(sprite->getProgressX(), end);
        EXPECT_EQ(sprite->getProgressDirection(), direction);
    }
    // Reversing turns the side round, from top to bottom, and the wipe ends at the whole picture
    // although its delta was 0.3.
    sprite->runAction(CCProgressAppear::create(1, top, 0.3f)->reverse());
    pass(2s);
    EXPECT_EQ(sprite->getProgressDirection(), bottom);
    EXPECT_FLOAT_EQ(sprite->getProgressY(), 1);

    expectLog("This only for CCClipSprite!");
    Node* plain = add(Node::create(), {});
    // On a node that is no CCClipSprite the action must log its complaint and still come to an
    // end, not stay on the node.
    plain->runAction(CCProgressAppear::create(0.1f, left, 1));
    pass(1s);
    EXPECT_EQ(plain->numberOfRunningActions(), 0u);
}

TEST_F(Clipped, ShapesClipWithoutAPicture)
{
    // The second argument is the centre: 20 by 10 around (20, 20) begins at (10, 15).
    ClippingNode* box = ClippingNodeExt::createRect({20, 10}, {20, 20});
    box->addChild(large());
    EXPECT_EQ(seen(box), Rect(10, 15, 20, 10));
    ClippingNode* disc = ClippingNodeExt::createCircle({20, 20}, {30, 30});
    disc->addChild(large());
    // Just the outer bounds are compared, so this checks the disc's size and place but not its
    // roundness.
    EXPECT_EQ(seen(disc), Rect(10, 10, 20, 20));
    ClippingNode* none = ClippingNodeExt::createRect({0, 0}, {20, 20});
    none->addChild(large());
    EXPECT_EQ(seen(none), Rect());
}

TEST_F(Widgets, TheColourPanelTunesOneSprite)
{
    RGBTest* panel = add(RGBTest::create("box.png", "box.png"), {});
    // The rows are found by the order of the panel's children, and within them a slider has the
    // row's number as its tag and its label that number plus 10. Changing the order or the tags
    // breaks this test.
    Node* filtered = panel->getChildren()[0];
    Node* rows = panel->getChildren()[2];
    const auto shown = [&]
    {
        std::vector<std::string> texts;
        for (int row = 0; row < 6; ++row)
            texts.emplace_back(dynamic_cast<CCLabelQJ*>(rows->getChildByTag(row + 10))->getString());
        return texts;
    };
    EXPECT_THAT(shown(), ElementsAre("0.00", "1.00", "1.00", "0.00", "1.00", "1.00"));
    const Node* before = filtered->getChildren().front();
    // The slider values run from 0 to 1 and the labels show them scaled by row: 0.5 of 360 is 180
    // in the first, 0 stands for -1 in the fourth, and the last two multiply by 10. The second and
    // third show the value as it is.
    const float values[] = {0.5f, 0.25f, 0, 0, 1, 0.5f};
    for (int row = 0; row < 6; ++row)
        dynamic_cast<CCSliderBar*>(rows->getChildByTag(row))->setValue(values[row]);
    EXPECT_THAT(shown(), ElementsAre("180.00", "0.25", "0.00", "-1.00", "10.00", "5.00"));
    EXPECT_EQ(filtered->getChildren().size(), 1u);
    // Tuning puts a new node in place of the old one. The old one may be gone by now, so its
    // pointer is compared but not followed.
    EXPECT_NE(filtered->getChildren().front(), before);
}
