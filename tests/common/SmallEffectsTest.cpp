/*
 * Runs small animated views in a scene, lets time pass and judges them by their child nodes: how
 * many there are, where they stand and how wide they are. The fixture first puts plain white
 * frames into the shared frame cache, from which the views then take them by name. As the frames
 * differ in width only, the width of a sprite tells which frame it is showing.
 */
#include "Ext/GUI/ParticleFireAni.h"
#include "Ext/GUI/RollingSprite.h"
#include "Ext/GUI/RollingText.h"
#include "Ext/GUI/SpriteSheetAni.h"
#include "controller/ParticleController.h"
#include "engine/action/Action.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"

namespace
{
/** Frames "spark_0.png" to "spark_9.png", 1 to 10 wide, and a tile of 100 x 20. */
class SmallEffects : public Screen
{
protected:
    void SetUp() override
    {
        Screen::SetUp();
        const std::vector<uint8_t> white(128 * 32 * 4, 255);
        auto* texture = autoreleased(new Texture);
        texture->initWithData(white.data(), true, 128, 32, Size(128, 32));
        const auto add = [&](const std::string& name, const Size& size)
        {
            SpriteFrameCache::shared()->addSpriteFrame(
                SpriteFrame::createWithTexture(texture, Rect(Point(), size)), name);
        };
        // Frame i is i + 1 wide, so a sprite of width 2 is showing "spark_1.png".
        for (int i = 0; i < 10; ++i)
            add("spark_" + std::to_string(i) + ".png", Size(static_cast<float>(i + 1), 8));
        add("tile.png", Size(100, 20));
    }

    // Gives the x positions in the order of the children, which lets a test address a text by its
    // index.
    static std::vector<float> places(const Node* holder)
    {
        std::vector<float> xs;
        for (const Node* child : holder->getChildren())
            xs.push_back(child->getPositionX());
        return xs;
    }
};

class Listener : public RefObject
{
public:
    void onEnd() { ++ends; }
    int ends = 0;
};
} // namespace

TEST_F(SmallEffects, AFireFlaresGoesOutAndIsLitAgain)
{
    ParticleController::initParticle();
    ParticleFireAni* fire = ParticleFireAni::create();
    fire->setPosition(300, 300);
    scene()->addChild(fire);
    // Relies on the order in which the fire adds its children: flames at index 1, flares at index
    // 2.
    const Node* flames = fire->getChildren()[1];
    const Node* flares = fire->getChildren()[2];
    ASSERT_EQ(flames->getChildrenCount(), 4);

    touch({300, 300});
    EXPECT_EQ(flames->getChildrenCount(), 4) << "the first touch never puts it out";
    EXPECT_EQ(flares->getChildrenCount(), 4);
    touch({300, 300}); // too soon
    EXPECT_EQ(flares->getChildrenCount(), 4);
    pass(5s);
    EXPECT_EQ(flares->getChildrenCount(), 0);
    touch({500, 300}); // beside it
    EXPECT_EQ(flares->getChildrenCount(), 0);

    int out = 0;
    int lit = 0;
    // A touch may or may not put the fire out, so this tries up to 60 times and stops once it has
    // seen the fire both go out and be lit again.
    for (int i = 0; i < 60 && !(out && lit); ++i)
    {
        const bool burnt = flames->getChildrenCount() > 0;
        pass(300ms);
        touch({300, 300});
        const bool burns = flames->getChildrenCount() > 0;
        out += burnt && !burns;
        lit += !burnt && burns;
        // Fails only if the fire was out before the touch and is still out after it.
        EXPECT_TRUE(burnt || burns) << "a dead fire is always lit";
    }
    EXPECT_TRUE(out && lit);
}

TEST_F(SmallEffects, NewsRunRoundOnlyWhenTheyDontFit)
{
    ValueArray* texts = ValueArray::create();
    texts->add("The gates are open");
    const int one = RollingText::create(texts, 600, {})->getWidth();
    EXPECT_GT(one, 100);
    texts->add("The gates are open");

    // The gap of 5 counts after the last text too. With texts of 120 this is 250: a width of 250
    // holds them still, while 245 makes them run, although 120 + 5 + 120 would just fit.
    const int needed = 2 * (one + 5);
    for (const int width : {needed, needed - 5})
    {
        RollingText* news = RollingText::create(texts, width, {255, 0, 0});
        scene()->addChild(news);
        const Node* strip = news->getChildren().front();
        ASSERT_EQ(places(strip), std::vector<float>({0, static_cast<float>(one + 5)}));
        pass(1s);
        const bool scrolls = width < needed;
        ASSERT_EQ(strip->getChildrenCount(), scrolls ? 3 : 2);
        // The strip moves 100 to the left in a second.
        EXPECT_NEAR(places(strip)[0], scrolls ? -100 : 0, 4);
        // The text that follows the last one keeps a distance of 70 instead of 5, which sets the
        // rounds apart.
        if (scrolls)
            EXPECT_EQ(places(strip)[2], places(strip)[1] + static_cast<float>(one + 70));
        pass(20s); // those that have left are gone
        EXPECT_LE(strip->getChildrenCount(), 3);
        EXPECT_GE(strip->getChildrenCount(), 1);
    }
    RollingText* silence = RollingText::create(ValueArray::create(), 600, {});
    scene()->addChild(silence);
    pass(1s);
    EXPECT_EQ(silence->getWidth(), 0);
}

TEST_F(SmallEffects, ASeriesOfFramesPlaysAndRemovesItself)
{
    Listener listener;
    SpriteSheetAni* sparks = SpriteSheetAni::create("spark_", 2, true, 0, 1, 5);
    // The bounds 0 and 5 are both included.
    ASSERT_EQ(sparks->getAnimation()->getFrames().size(), 6u);
    sparks->setCallback(&listener, &Listener::onEnd);
    Node* holder = Node::create();
    scene()->addChild(holder);
    holder->addChild(sparks);
    // The animation waits 1 s first. Six frames of 0.3 s played twice take 3.6 s, so the end comes
    // at 4.6 s: after the check at 4.4 s and before the one at 4.7 s.
    sparks->play(1);
    pass(1s + 400ms);
    EXPECT_EQ(sparks->getContentSize().width, 2); // 0.3 s each
    pass(3s);
    EXPECT_EQ(listener.ends, 0);
    pass(300ms);
    EXPECT_EQ(listener.ends, 1);
    EXPECT_EQ(holder->getChildrenCount(), 0);

    EXPECT_TRUE(SpriteSheetAni::create("missing_", 1, false, 0, 1, 5)->getAnimation()->getFrames().empty());
    // With false in third place the sprite stays in its holder after the end, showing its last
    // frame.
    sparks = SpriteSheetAni::create("spark_", 1, false, 0, 1, 0);
    ValueArray* own = ValueArray::create();
    own->add(AnimationFrame::create(SpriteFrameCache::shared()->spriteFrameByName("spark_8.png")));
    // Replaces the single frame "spark_0.png" of the animation by "spark_8.png", which is 9 wide.
    sparks->setAF(own);
    holder->addChild(sparks);
    sparks->play(0);
    pass(2s);
    EXPECT_EQ(sparks->getContentSize().width, 9); // the last one stays
    sparks->setAnimation(nullptr);
    expectLog("no animation to play");
    sparks->play(0);
}

TEST_F(SmallEffects, ABandCoversTheWindowWhileItRuns)
{
    RollingSprite* band = RollingSprite::create("tile.png", 60);
    scene()->addChild(band);
    const Node* tiles = band->getChildren().front();
    // At one pixel a frame, 110 frames go beyond the width of a tile, 100, so the jump back to the
    // start is covered.
    for (int i = 0; i < 110; ++i)
    {
        const float left = tiles->getPositionX();
        // The row must begin at or left of the window's edge and end at or beyond the other one,
        // or a gap would show.
        EXPECT_LE(left, 0);
        EXPECT_GE(left + 100 * static_cast<float>(tiles->getChildrenCount()), width);
        frame();
        // Accepts both a plain step and the jump. A step gives 1 + 100 = 101 and a jump back by a
        // tile gives -99 + 100 = 1; both leave 1 after division by 100.
        EXPECT_NEAR(std::fmod(left - tiles->getPositionX() + 100, 100), 1, 0.01f);
    }
    // Keeps the band alive between its removal from the scene and its return.
    const KeepAlive kept(band);
    band->removeFromParent(false);
    scene()->addChild(band); // empty, and does no harm
    pass(100ms);
    EXPECT_EQ(band->getChildrenCount(), 0);
}
