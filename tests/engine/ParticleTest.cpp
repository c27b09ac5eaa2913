/*
 * Builds particle systems from a small description, steps them by hand and compares counts,
 * places, sizes, colours and texture corners with figures worked out beforehand. No frame loop
 * runs, so time passes for a system through its update() calls alone. The fixture's count of 10,
 * divided by the life a test sets, gives the birth rate on which the expected counts rest.
 */
#include "engine/action/Action.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/particle/ParticleBatchNode.h"
#include "engine/particle/ParticleSystem.h"

#include <gtest/gtest.h>

namespace
{
/** Takes its picture from a frame, as the game's own systems do. */
class System : public ParticleSystem
{
public:
    // The switch comes before the description is read, because initWithDictionary() would
    // otherwise look for the picture named there, and none.png is a mere placeholder.
    explicit System(const ValueDict* description)
    {
        setLoadsTexture(false);
        EXPECT_TRUE(initWithDictionary(description));
    }
    std::vector<Quad> quads() const
    {
        std::vector<Quad> list;
        layOut(list);
        return list;
    }
    std::vector<Point> middles() const
    {
        std::vector<Point> list;
        for (const Quad& quad : quads())
            list.emplace_back((quad.topLeft.x + quad.bottomRight.x) / 2,
                              (quad.topLeft.y + quad.bottomRight.y) / 2);
        return list;
    }
};

class Particles : public testing::Test
{
protected:
    Particles()
    {
        description->set("maxParticles", "10");
        description->set("textureFileName", "none.png");
    }

    // Members are initialised in the order of their declaration, so the pool exists before
    // description is created and before a test autoreleases anything.
    AutoreleasePool pool;
    ValueDict* description = ValueDict::create();
};
} // namespace

TEST_F(Particles, ADescriptionNeedsItsCountAndItsPicture)
{
    for (const char* key : {"maxParticles", "textureFileName"})
    {
        auto* const broken = autoreleased(static_cast<ValueDict*>(description->copy()));
        broken->remove(key);
        EXPECT_EQ(ParticleSystem::create(broken), nullptr) << key;
    }
    EXPECT_EQ(ParticleSystem::create("particle/no such file.plist"), nullptr);
    for (const char* name : {"fire", "sparkle", "smoke"})
        EXPECT_NE(ParticleSystem::create("particle/" + std::string(name) + ".plist"), nullptr) << name;
}

TEST_F(Particles, GivesOffItsCountOverALifeAndEndsWithTheLastParticle)
{
    description->set("life", 2);
    description->set("duration", 3);
    // The pool's reference keeps the system alive once it has taken itself off its parent. Without
    // it, resetSystem() further down would reach a dead object.
    auto* const system = autoreleased(new System(description));
    system->setAutoRemoveOnFinish(true);
    Node* const parent = Node::create();
    parent->addChild(system);

    const auto pass = [&](int tenths)
    {
        for (int i = 0; i < tenths; ++i)
            system->update(0.1f);
        return system->getParticleCount();
    };
    // Ten particles over a life of 2 s make 5 a second: about 5 after 1 s, and about 10 after 2.5
    // s, when births and deaths balance.
    EXPECT_NEAR(pass(10), 5, 1);
    EXPECT_NEAR(pass(15), 10, 1);
    EXPECT_TRUE(system->isActive());
    // At 3.1 s the duration of 3 is over and births have ended. At 4.6 s the last born still live;
    // at 5.6 s their 2 s are up and the system leaves its parent.
    pass(6);
    EXPECT_FALSE(system->isActive());
    EXPECT_GT(pass(15), 0);
    EXPECT_EQ(system->getParent(), parent);
    EXPECT_EQ(pass(10), 0);
    EXPECT_EQ(system->getParent(), nullptr);

    system->resetSystem();
    EXPECT_GT(pass(5), 0);
    system->stopSystem();
    EXPECT_EQ(pass(25), 0);
}

TEST_F(Particles, OneSwitchStopsThemAll)
{
    System system(description);
    ParticleSystem::setAllPaused(true);
    system.update(1);
    EXPECT_EQ(system.getParticleCount(), 0);
    ParticleSystem::setAllPaused(false);
    system.update(1);
    EXPECT_EQ(system.getParticleCount(), 10);
}

TEST_F(Particles, FlyByTheirModesRules)
{
    description->set("life", 10);
    description->set("angle", 0);
    description->set("speed", 20);
    description->set("gravity", "{0,-10}");
    description->set("startSize", 8);
    description->set("endSize", 28);
    description->set("startColor", "{1, 0.5, 0, 1}");
    description->set("endColor", "{0, 0.5, 1, 0}");
    System thrown(description);
    // Ten over a life of 10 s is one a second, so this step gives off a single particle. Five more
    // seconds bring x to 20 * 5 = 100 and y to -10 * 5 * 5 / 2 = -125. Half its life is then gone,
    // hence size 18 and colours halfway.
    thrown.update(1);
    ASSERT_EQ(thrown.getParticleCount(), 1);
    for (int i = 0; i < 500; ++i)
        thrown.update(0.01f);
    EXPECT_NEAR(thrown.middles()[0].x, 100, 0.1);
    EXPECT_NEAR(thrown.middles()[0].y, -125, 1);
    const Quad quad = thrown.quads()[0];
    EXPECT_NEAR(quad.topRight.x - quad.topLeft.x, 18, 0.1);
    EXPECT_NEAR(quad.topLeft.color.r, 128, 1);
    EXPECT_NEAR(quad.topLeft.color.a, 128, 1);

    description->set("mode", "radius");
    description->set("angleVariance", 180);
    description->set("turnSpeed", 90);
    System ring(description);
    // Equal start and end radius hold the distance at 56 while the particles turn. The angle
    // variance of 180 spreads them round the circle, so the distance is compared and not the
    // place.
    ring.setStartRadius(56);
    ring.setEndRadius(56);
    ring.update(5);
    ring.update(1);
    ASSERT_GT(ring.getParticleCount(), 4);
    for (const Point& middle : ring.middles())
        EXPECT_NEAR(std::hypot(middle.x, middle.y), 56, 0.01);
}

TEST_F(Particles, StayInTheParentOrOnTheScreenWhereTheyLeft)
{
    for (const auto& [type, expected] :
         {std::pair{ParticleSystem::positionRelative, -50.f}, {ParticleSystem::positionFree, -75.f}})
    {
        Node* const parent = Node::create();
        auto* const system = autoreleased(new System(description));
        system->setPositionType(type);
        system->setScale(2);
        parent->addChild(system);
        system->setPosition(100, 0);
        system->update(0.1f);
        EXPECT_EQ(system->middles().at(0), Point());
        // The particle was left at 100. Relative to the parent it now lies at (100 - 200) / 2 =
        // -50 for the system, the 2 being its scale. Left free on the screen, it also falls behind
        // the parent's move: (100 - 250) / 2 = -75.
        system->setPosition(200, 0);
        parent->setPosition(50, 0);
        EXPECT_EQ(system->middles().at(0), Point(expected, 0)) << type;
    }
}

TEST_F(Particles, ShowTheirPlaceInASheet)
{
    auto* const texture = autoreleased(new Texture());
    const std::vector<unsigned char> pixels(100 * 50 * 4, 255);
    ASSERT_TRUE(texture->initWithData(pixels.data(), true, 100, 50, Size(100, 50)));
    System system(description);
    system.update(1);
    const auto corner = [&](Vertex Quad::*vertex)
    {
        const Vertex found = system.quads().at(0).*vertex;
        return Point(found.u, found.v);
    };
    system.setTextureWithRect(texture, Rect(10, 10, 40, 20));
    EXPECT_EQ(corner(&Quad::topLeft), Point(0.1f, 0.2f));
    EXPECT_EQ(corner(&Quad::bottomRight), Point(0.5f, 0.6f));
    // Turned clockwise in the sheet: its top left corner lies at the top right.
    system.setTextureWithRect(texture, Rect(10, 10, 40, 20), true);
    // Width and height change places in the sheet: the picture covers 20 by 40 pixels from (10,
    // 10), so u runs from 10/100 to 30/100 and v from 10/50 to 50/50.
    EXPECT_EQ(corner(&Quad::topLeft), Point(0.3f, 0.2f));
    EXPECT_EQ(corner(&Quad::topRight), Point(0.3f, 1));
    EXPECT_EQ(corner(&Quad::bottomLeft), Point(0.1f, 0.2f));
}

TEST_F(Particles, TheirPictureIsASpriteFrameIfThereIsOne)
{
    auto* const texture = autoreleased(new Texture());
    const unsigned char pixel[4] = {};
    ASSERT_TRUE(texture->initWithData(pixel, true, 1, 1, Size(1, 1)));
    SpriteFrameCache::shared()->addSpriteFrame(SpriteFrame::createWithTexture(texture, Rect(0, 0, 1, 1)),
                                               "particle_test.png");
    description->set("textureFileName", "particle_test.png");
    EXPECT_EQ(ParticleSystem::create(description)->getTexture(), texture);
    EXPECT_EQ(autoreleased(new System(description))->getTexture(), nullptr) << "it brings its own";
    SpriteFrameCache::shared()->removeSpriteFrames();
}

TEST_F(Particles, ABatchBlendsAsItsFirstSystem)
{
    description->set("blend", "add");
    auto* const light = autoreleased(new System(description));
    // The first system has already read its blend, so changing the shared description affects just
    // the second.
    description->set("blend", "normal");
    auto* const smoke = autoreleased(new System(description));
    auto* const batch = ParticleBatchNode::createWithTexture(nullptr);
    batch->addChild(light);
    batch->addChild(smoke);
    EXPECT_EQ(batch->getBlendFunc(), light->getBlendFunc());
    EXPECT_NE(batch->getBlendFunc(), smoke->getBlendFunc());
}
