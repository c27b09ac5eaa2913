/*
 * Plays clips, shakes, guide arrows and particles on a live scene and checks where they are as
 * time goes by. Most tests use frames cut from one plain white texture, whose sizes tell them
 * apart; the others load the shipped resources and take pictures for a person to look at. Time
 * moves on through pass and frame, so each expected position or frame number follows from the
 * seconds passed so far in that test.
 */
#include "Ext/ArrowAni.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCShake.h"
#include "Ext/QBMovieClip.h"
#include "controller/ParticleController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"

#include <filesystem>

namespace
{
/** Frames "walk_1.png" to "walk_8.png", but for 3 and 4. */
class Effects : public Screen
{
protected:
    void SetUp() override
    {
        Screen::SetUp();
        // 16 by 16 pixels of four bytes each. The colour is of no matter, as the tests go by the
        // size of a frame.
        const std::vector<unsigned char> white(16 * 16 * 4, 255);
        auto* texture = autoreleased(new Texture);
        texture->initWithData(white.data(), true, 16, 16, Size(16, 16));
        const auto add = [&](const std::string& name, const Size& size)
        {
            SpriteFrameCache::shared()->addSpriteFrame(
                SpriteFrame::createWithTexture(texture, Rect(Point(), size)), name);
        };
        // The width is the number itself: walk_5 is 5 wide, which is what shown reads back.
        for (const int number : {1, 2, 5, 6, 7, 8})
            add("walk_" + std::to_string(number) + ".png", Size(static_cast<float>(number), 8));
        add("guide_arrow_new.png", Size(10, 16));
        add("rect.png", Size(9, 9));
    }
    void TearDown() override
    {
        // The cache is shared by the whole process, so frames left here would be found by later
        // tests.
        SpriteFrameCache::shared()->removeSpriteFrames();
        Screen::TearDown();
    }

    QBMovieClip* clip()
    {
        QBMovieClip* made = QBMovieClip::create();
        scene()->addChild(made);
        // The gap at 3 and 4 is skipped, so the list has six entries: index 0 is walk_1, 1 is
        // walk_2, 2 is walk_5 and 5 is walk_8.
        made->setAnimFrames("walk_%d.png", 1, 8);
        return made;
    }
    /** The frame that it shows, by the number in its name. */
    static int shown(const Sprite* sprite) { return static_cast<int>(sprite->getContentSize().width); }
};
} // namespace

TEST_F(Effects, AClipPlaysItsFramesUntilItsTimeIsOver)
{
    QBMovieClip* walk = clip();
    EXPECT_EQ(walk->getAnimFrameCount(), 6);
    EXPECT_EQ(shown(walk), 1);
    walk->setFPS(10);
    walk->play();
    // 0.25 seconds at 10 a second is 2.5 frames, hence index 2, which is walk_5.
    pass(0.25s);
    EXPECT_EQ(shown(walk), 5);
    walk->setFPS(10); // no change
    pass(10s);
    // Six frames at 10 a second take 0.6 seconds, yet the clip still counts as playing long after.
    // A rate of 0 stops it and leaves the last frame on show.
    EXPECT_TRUE(walk->isPlaying());
    walk->setFPS(0);
    EXPECT_FALSE(walk->isPlaying());
    EXPECT_EQ(shown(walk), 8);

    // The lifecycle is in seconds: the clip plays at 2.9 and has stopped by 3.1.
    walk->setLifecycle(3);
    walk->play();
    pass(2.9s);
    EXPECT_TRUE(walk->isPlaying());
    pass(0.2s);
    EXPECT_FALSE(walk->isPlaying());

    // Once, at 12 frames a second, and a second for safety.
    walk->setLoopCount(0);
    walk->play();
    // 0.3 seconds at 12 a second is 3.6 frames, hence index 3, which is walk_6.
    pass(0.3s);
    EXPECT_EQ(shown(walk), 6);
    pass(0.7s);
    // All frames are through after half a second; the clip then holds walk_8 and still counts as
    // playing at 1.0 seconds, but no longer at 1.2.
    EXPECT_TRUE(walk->isPlaying());
    EXPECT_EQ(shown(walk), 8);
    pass(0.2s);
    EXPECT_FALSE(walk->isPlaying());

    walk->play();
    // Leaving the scene drops the parent's reference, so without this one the clip could be gone
    // before it is asked again.
    const KeepAlive keep(walk);
    walk->removeFromParent(false);
    EXPECT_FALSE(walk->isPlaying());
}

TEST_F(Effects, AClipCanBeSetToAFrameWithinItsList)
{
    QBMovieClip* walk = clip();
    // Indices outside the list go to its nearer end: 99 becomes 5 (walk_8) and -3 becomes 0
    // (walk_1). Index 2 is walk_5, as positions count and not the numbers in the names.
    const std::pair<int, int> cases[] = {{99, 8}, {-3, 1}, {2, 5}};
    for (const auto& [index, frame] : cases)
    {
        walk->setCurrentFrame(index);
        EXPECT_EQ(shown(walk), frame) << index;
    }
    walk->play();
    walk->gotoAndStop(1);
    EXPECT_EQ(shown(walk), 2);
    // No frame has such a name, so the old list gives way to an empty one and play has nothing to
    // start.
    walk->setAnimFrames("none_%d.png", 1, 8);
    walk->play();
    EXPECT_FALSE(walk->isPlaying());
    EXPECT_EQ(walk->getCurrentSpriteFrame(), nullptr);
}

TEST_F(Effects, AShakeGrowsAndEndsWhereItBegan)
{
    Node* ground = Node::create();
    scene()->addChild(ground);
    ground->setPosition({100, 50});
    ground->runAction(CCShake::createWithStrength(2, 10, 4));
    float farthest = 0;
    for (int i = 0; i < 120; ++i)
    {
        frame();
        const Point way = ground->getPosition() - Point(100, 50);
        // The allowed distance grows evenly with time: after 60 of the 120 frames it is 5 across
        // and 2 up or down.
        const float share = static_cast<float>(i + 1) / 120;
        EXPECT_LE(std::abs(way.x), 10 * share);
        EXPECT_LE(std::abs(way.y), 4 * share);
        farthest = std::max(farthest, std::abs(way.x));
    }
    // The limits above would also hold for a node that never moved, so it must have gone some way.
    EXPECT_GT(farthest, 4);
    // A little time past the end, so that the last step has surely put the node back.
    pass(0.1s);
    EXPECT_EQ(ground->getPosition(), Point(100, 50));
}

TEST_F(Effects, TheArrowBouncesBesideItsTarget)
{
    ArrowAni* guide = ArrowAni::create(ArrowAni::rectangle);
    scene()->addChild(guide);
    // Relies on the order of the children: first the frame around the target, then the arrow.
    auto* frameOfTarget = dynamic_cast<NineSprite*>(guide->getChildren().at(0));
    Node* arrow = guide->getChildren().at(1);
    ASSERT_TRUE(frameOfTarget);

    // begins is where the arrow stands right after play, turns is the far end of its bounce.
    struct Case
    {
        int side;
        float rotation;
        Point begins;
        Point turns;
    };
    // A target 101 wide at (200, 300) whose height is not told; the arrow is 10 wide and 16 high.
    const Case cases[] = {{ArrowAni::below, 0, {250, 242}, {250, 292}},
                          {ArrowAni::above, 180, {250, 458}, {250, 408}},
                          {ArrowAni::right, -90, {260, 350}, {310, 350}},
                          {ArrowAni::left, 90, {195, 350}, {145, 350}},
                          {0, 0, {250, 242}, {250, 292}}};
    for (const Case& a : cases)
    {
        // The same guide is used throughout, so each play must undo the rotation and movement of
        // the one before.
        guide->play({200, 300}, 101, 0, a.side);
        // The centre is 200 + 50, with the odd width of 101 halved downwards, and 300 + 50, since
        // a height of 0 counts as 100.
        EXPECT_EQ(frameOfTarget->getPosition(), Point(250, 350));
        EXPECT_EQ(frameOfTarget->getContentSize(), Size(101, 100));
        EXPECT_EQ(arrow->getRotation(), a.rotation);
        EXPECT_EQ(arrow->getPosition(), a.begins) << a.side;
        // Half a bounce takes about half a second, and the way back as long. Frames rarely fall
        // exactly on the turn, hence the tolerance of 4.
        pass(0.52s);
        EXPECT_LT(arrow->getPosition().distance(a.turns), 4) << a.side;
        pass(0.5s);
        EXPECT_LT(arrow->getPosition().distance(a.begins), 4) << a.side;
    }
    // A side that is none of the known ones hides the arrow, whereas 0 above behaves like below.
    guide->play({200, 300}, 101, 0, 5);
    EXPECT_FALSE(arrow->isVisible());
}

TEST_F(Effects, ParticlesTakeTheirPictureFromAFrame)
{
    ParticleController::initParticle();
    ValueDict* description = ValueDict::create();
    description->set("maxParticles", "80");
    description->set("textureFileName", "rect.png");
    // A count of 0 leaves the 80 of the description in force; the 30 further down overrides it.
    SelfParticle* sparks = ParticleController::createParticle("", {3, 4}, 0, description);
    ASSERT_TRUE(sparks);
    EXPECT_EQ(sparks->getPosition(), Point(3, 4));
    EXPECT_EQ(sparks->getTotalParticles(), 80);
    EXPECT_EQ(sparks->getTexture(), CCLoadSprite::getSF("rect.png")->getTexture());
    EXPECT_EQ(ParticleController::createParticle("", {}, 30, description)->getTotalParticles(), 30);
    EXPECT_EQ(ParticleController::createParticle("no such particle"), nullptr);
    ParticleController::createParticleBatch()->addChild(sparks);

    description->set("textureFileName", "gone.png");
    sparks = ParticleController::createParticle("", {}, 0, description);
    // A picture that cannot be found is replaced by a texture of 2 by 2, so the particle is still
    // made.
    EXPECT_EQ(sparks->getTexture()->getContentSize(), Size(2, 2));
}

TEST_F(Effects, EveryShippedParticleFileWorks)
{
    ParticleController::initParticle();
    scene()->addChild(LayerColor::create({40, 44, 56, 255}));
    const std::string shown[] = {"UiFire_1",  "UICandle_1",  "DrawerSmoke_1", "FountainOut_1",
                                 "Ripple",    "Leaf",        "Rose_1",        "rain",
                                 "snow",      "QueueGlow_1", "MallBag_1",     "yx_1",
                                 "LevelUp_2", "LevelUp_1",   "Fireworks_2",   "Construction_1"};
    // The environment variable has to be set, as a std::string cannot be made from a null pointer.
    const std::filesystem::path folder = std::string(getenv("GAME_RESOURCES")) + "/particle";
    int files = 0;
    for (const auto& file : std::filesystem::directory_iterator(folder))
    {
        const std::string name = file.path().stem();
        const ValueDict* description = ValueDict::createWithFile("particle/" + name + ".plist");
        const std::string picture = description->getText("textureFileName");
        EXPECT_TRUE(CCLoadSprite::getSF(picture)) << name << ": " << picture;
        SelfParticle* particle = ParticleController::createParticle(name);
        ASSERT_TRUE(particle) << name;
        ++files;
        const auto* place = std::find(std::begin(shown), std::end(shown), name);
        // Every file is loaded and checked, but only the listed ones get a place in the picture.
        if (place == std::end(shown))
            continue;
        const auto index = static_cast<int>(place - shown);
        // Four to a row, from the top down: index 5 is column 1 of row 1, at (240, 740).
        particle->setPosition(Point(80 + 160.f * (index % 4), 1000 - 260.f * (index / 4)));
        scene()->addChild(particle);
    }
    // Keeps the test from passing on a folder that is nearly empty.
    EXPECT_GT(files, 100);
    pass(0.4s);
    picture("particles just begun");
    pass(1.6s);
    picture("particles");
}

TEST_F(Effects, TheRoundFrameGrowsWithItsTarget)
{
    CCLoadSprite::loadCommonResource();
    ArrowAni* guide = ArrowAni::create(ArrowAni::circle);
    scene()->addChild(LayerColor::create({60, 70, 60, 255}));
    scene()->addChild(guide);
    guide->play({200, 500}, 256, 256, ArrowAni::below);
    // The round frame is fitted by its scale, where the rectangle above gets a new content size.
    EXPECT_EQ(guide->getChildren().at(0)->getScale(), 2);
    pass(0.4s);
    picture("guide arrow");
}
