/*
 * Measures how the lines under a march are cut into cells, turned, coloured and moved, and how a
 * tiled line fades. Plain white textures of a chosen size serve as pictures, so that lengths and
 * texture coordinates follow from the numbers in each test. Lines are either built alone and read
 * through their child sprites, or put into a layer of the running scene, where passing time moves
 * them.
 */
#include "Ext/GUI/CCLineBatchedLayer.h"
#include "Ext/GUI/CCLineSprite.h"
#include "engine/action/Action.h"
#include "engine/draw/AtlasNode.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "engine/node/Scene.h"
#include "kit/Screen.h"

namespace
{
class MarchLine : public Screen
{
protected:
    static Texture* picture(int width, int height)
    {
        const std::vector<uint8_t> white(static_cast<size_t>(width * height * 4), 255);
        auto* texture = autoreleased(new Texture);
        texture->initWithData(white.data(), true, width, height,
                              Size(static_cast<float>(width), static_cast<float>(height)));
        return texture;
    }
    static CCLineBatchedSprite* line(const Point& end, float width, Texture* texture)
    {
        auto* made = autoreleased(new CCLineBatchedSprite({0, 0}, end, width, 64));
        EXPECT_TRUE(made->init(texture));
        return made;
    }
    // Packs two things into one Rect: the child's x on the line, and the size of the texture area
    // it shows. The y is a constant 0.
    static Rect cell(const Node* line, size_t index)
    {
        auto* sprite = dynamic_cast<Sprite*>(line->getChildren().at(index));
        return {sprite->getPositionX(), 0, sprite->getTextureRect().size.width,
                sprite->getTextureRect().size.height};
    }
};
} // namespace

TEST_F(MarchLine, RunsFromItsStartToItsEnd)
{
    Texture* texture = picture(256, 50);
    EXPECT_FLOAT_EQ(line({100, 0}, 25, texture)->getRotation(), 0);
    EXPECT_FLOAT_EQ(line({0, 100}, 25, texture)->getRotation(), 270);

    CCLineBatchedSprite* slanted = line({600, 800}, 25, texture);
    ASSERT_EQ(slanted->getChildrenCount(), 1);
    EXPECT_EQ(cell(slanted, 0), Rect(0, 0, 2000, 50));
    const Point end = slanted->nodeToParentTransform().apply({2000, 0});
    EXPECT_NEAR(end.x, 600, 0.1f);
    EXPECT_NEAR(end.y, 800, 0.1f);

    // At the default width the scale is 1. The first cell ends at 15360, which is 60 whole
    // pictures of 256, so the pattern runs on across the seam.
    CCLineBatchedSprite* far = line({20000, 0}, lineDefault, texture);
    ASSERT_EQ(far->getChildrenCount(), 2);
    EXPECT_EQ(cell(far, 0), Rect(0, 0, 15360, 50));
    EXPECT_EQ(cell(far, 1), Rect(15360, 0, 4640, 50));
    EXPECT_EQ(cell(line({0, 0}, 25, texture), 0).size.width, 0);
    EXPECT_FALSE(autoreleased(new CCLineBatchedSprite({}, {}, 1, 1))->init(nullptr));
}

TEST_F(MarchLine, ItsFootprintsWalkOnInOneDrawing)
{
    auto* layer = CCLineBatchedLayer::create();
    scene()->addChild(layer);
    for (int tag = 1; tag <= 3; ++tag)
    {
        auto* march = CCLineBatchedSprite::create({20, 100.f * static_cast<float>(tag)}, {620, 500}, 25, 16);
        ASSERT_TRUE(march);
        march->setColor({255, 0, 0});
        march->setTag(tag);
        layer->addChild(march);
    }
    frame();
    EXPECT_EQ(Renderer::shared()->getDrawCalls(), 1u);
    auto* march = dynamic_cast<CCLineBatchedSprite*>(layer->getChildByTag(2));
    ASSERT_TRUE(march);
    auto* shown = dynamic_cast<Sprite*>(march->getChildren().front());
    EXPECT_EQ(shown->getColor(), Color3B(255, 0, 0));
    // The shown area slides back over the texture, which makes the prints go forward: half a
    // second at speed 16 would be 8, and doubled it is 16.
    const float before = shown->getTextureRect().minX();
    pass(500ms);
    EXPECT_NEAR(shown->getTextureRect().minX(), before - 16, 1); // twice the speed
    march->changeUpdatingSpeed(lineDefault);
    const float halted = shown->getTextureRect().minX();
    pass(500ms);
    EXPECT_EQ(shown->getTextureRect().minX(), halted);
    layer->removeAllChildren();
    EXPECT_FALSE(layer->getChildByTag(2));
}

TEST_F(MarchLine, ALongOneMadeOfTilesFadesTowardsItsMiddle)
{
    SpriteFrame* frame = SpriteFrame::createWithTexture(picture(256, 64), {64, 0, 80, 20});
    const auto quads = [&](float length)
    {
        CCLineSprite* made = CCLineSprite::create(frame, {0, 0}, {length, 0}, lineDefault, lineDefault, true);
        return dynamic_cast<AtlasNode*>(made->getChildren().front())->getQuads();
    };
    const std::vector<Quad> shorter = quads(790);
    ASSERT_EQ(shorter.size(), 20u); // 19 tiles of 40 and one of 30
    EXPECT_FLOAT_EQ(shorter.back().bottomRight.x, 790);
    EXPECT_EQ(shorter[10].topLeft.color.a, 255);
    // The second half of the frame at first.
    EXPECT_FLOAT_EQ(shorter[0].topLeft.u, (64 + 40) / 256.f);
    EXPECT_FLOAT_EQ(shorter[0].topRight.u, (64 + 80) / 256.f);

    // 1200 makes 30 tiles of 40, so tile 15 begins at 600, the very middle, where the alpha is 0.
    // At 790 the middle was still opaque.
    const std::vector<Quad> longer = quads(1200);
    EXPECT_EQ(longer.front().topLeft.color.a, 255);
    EXPECT_EQ(longer[15].topLeft.color.a, 0);
    EXPECT_NEAR(longer[29].topRight.color.a, 255, 1);
    EXPECT_FALSE(CCLineSprite::create(nullptr, {}, {}));
}
