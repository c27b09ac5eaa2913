/*
 * Checks the helpers that scale, recolour, animate and dress sprites, boxes, buttons and panels.
 * Most inputs are small sprites of one colour made in memory, so that sizes and colours can be
 * worked out by hand; colours are read back by drawing into an off-screen texture. Larger
 * compositions are also handed to picture(), after being placed on the stage.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeObject.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ParticleController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "engine/draw/Image.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/node/Layer.h"
#include "engine/node/Scene.h"
#include "engine/particle/ParticleBatchNode.h"
#include "kit/Screen.h"

using Utils = CCCommonUtils;

namespace
{
/** A sprite of one colour. */
Sprite* plain(int width, int height, Color4B color = {100, 200, 250, 255})
{
    std::vector<unsigned char> pixels;
    // Four bytes for each pixel, in the order red, green, blue, alpha, as the texture reads them.
    for (int i = 0; i < width * height; ++i)
        pixels.insert(pixels.end(), {color.r, color.g, color.b, color.a});
    auto* texture = new Texture;
    texture->initWithData(pixels.data(), true, width, height, Size(width, height));
    Sprite* sprite = Sprite::createWithTexture(texture);
    // The sprite holds the texture from here on, so the reference from new is given up; otherwise
    // the texture would never be freed.
    texture->release();
    return sprite;
}

/** The colour in the middle of what the node draws. */
Color4B colorOf(Node* node)
{
    // Moves the node for good, so that its lower left corner meets the target's. A caller that
    // checks the position must use another node, as the gray copies do.
    node->setAnchorPoint({0, 0});
    node->setPosition(0, 0);
    RenderTexture* target = RenderTexture::create(20, 20);
    target->beginWithClear(0, 0, 0, 0);
    target->drawNode(node);
    target->end();
    // Row 10, column 10 of a picture 20 pixels wide, 4 bytes each: the offset is (10 * 20 + 10) *
    // 4 = 840. The node has to cover that point.
    const unsigned char* pixel = target->newImage()->getData() + (10 * 20 + 10) * 4;
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}
} // namespace

class CommonSprites : public Screen
{
};

TEST_F(CommonSprites, PicturesFitTheirBoxes)
{
    // The longer side counts: 50 fits into 100 and grows to it only when asked, by 100 / 50 = 2,
    // but is always shrunk for 25, to 25 / 50 = 0.5.
    Sprite* sprite = plain(50, 20);
    EXPECT_FLOAT_EQ(Utils::setSpriteMaxSize(sprite, 100, false)->getScale(), 1);
    EXPECT_FLOAT_EQ(Utils::setSpriteMaxSize(sprite, 100, true)->getScale(), 2);
    EXPECT_FLOAT_EQ(Utils::setSpriteMaxSize(sprite, 25, false)->getScale(), 0.5f);

    Node* box = Node::create();
    box->setContentSize({100, 100});
    // The box allows 100 / 50 = 2 across and 100 / 20 = 5 upwards. Mode 0 stretches each side by
    // its own factor, mode 1 takes the smaller for both and mode 2 the larger.
    const Size scales[] = {{2, 5}, {2, 2}, {5, 5}};
    for (int mode = 0; mode < 3; ++mode)
    {
        Sprite* child = plain(50, 20);
        Utils::fitContainerSizeAndAddChild(box, child, mode);
        EXPECT_EQ(Size(child->getScaleX(), child->getScaleY()), scales[mode]) << mode;
        EXPECT_EQ(child->getPosition(), Point(50, 50));
    }
    // An unknown mode adds nothing, so the box keeps its three children.
    Utils::fitContainerSizeAndAddChild(box, plain(50, 20), 3);
    EXPECT_EQ(box->getChildrenCount(), 3);
}

TEST_F(CommonSprites, CopiesAreGrayOrLight)
{
    Sprite* sprite = plain(20, 20);
    sprite->setPosition(300, 300);
    sprite->setScale(3);
    // Gray is the weighted brightness: 0.299 * 100 + 0.587 * 200 + 0.114 * 250 is about 175.8, cut
    // to 175. The light copy adds 50 to each channel and stops at 255, so 250 does not wrap
    // around.
    EXPECT_EQ(colorOf(Utils::graylightWithCCSprite(sprite, false)), Color4B(175, 175, 175, 255));
    EXPECT_EQ(colorOf(Utils::graylightWithCCSprite(sprite, true)), Color4B(150, 250, 255, 255));
    // Making a copy must leave the source where it was and as large as it was.
    EXPECT_EQ(sprite->getPosition(), Point(300, 300));
    EXPECT_FLOAT_EQ(sprite->getScale(), 3);

    sprite->setScale(1);
    // Unlike the copies above, this changes the sprite itself, so it has to be reversible. Equal
    // channels are enough here, whatever the exact gray.
    Utils::setSpriteGray(sprite, true);
    const Color4B gray = colorOf(sprite);
    EXPECT_TRUE(gray.r == gray.g && gray.g == gray.b);
    Utils::setSpriteGray(sprite, false);
    EXPECT_EQ(colorOf(sprite), Color4B(100, 200, 250, 255));
}

TEST_F(CommonSprites, FramesPlayInTheirRhythm)
{
    std::vector<SpriteFrame*> frames;
    for (int i = 1; i <= 3; ++i)
    {
        // Each frame gets a texture of its own; with a shared one and the same rectangle the three
        // could not be told apart.
        frames.push_back(SpriteFrame::createWithTexture(plain(4, 4)->getTexture(), {0, 0, 4, 4}));
        SpriteFrameCache::shared()->addSpriteFrame(frames.back(), "beat_" + std::to_string(i) + ".png");
    }
    // Gives the frame's number as in its name, from 1, or 0 when the sprite shows none of them.
    const auto shown = [&frames](const Sprite* sprite)
    {
        for (size_t i = 0; i < frames.size(); ++i)
        {
            if (sprite->isFrameDisplayed(frames[i]))
                return static_cast<int>(i) + 1;
        }
        return 0;
    };
    const auto onStage = [this]
    {
        Sprite* sprite = Sprite::create();
        scene()->addChild(sprite);
        return sprite;
    };
    Sprite* endless = onStage();
    Sprite* paused = onStage();
    Sprite* once = onStage();
    Sprite* twofold = onStage();
    Utils::makeEffectSpr(endless, "beat_%d.png", 3, 0.1f, 2);
    Utils::makeInternalEffectSpr(paused, "beat_%d.png", 3, 0.1f, 1, 1);
    Utils::makeOnceEffectSpr(once, "beat_%d.png", 3, 0.5f, 0.1f);
    Utils::makeTwoAnimatSpr(twofold, "beat_%d.png", 3, 0, 0.1f, 0);
    // Read before any time passes, so the first picture must be set at once. The start counts from
    // zero: 2 gives frame 3, and 1 gives frame 2.
    EXPECT_EQ(shown(endless), 3);
    EXPECT_EQ(shown(paused), 2);
    EXPECT_EQ(shown(once), 1);
    pass(450ms);
    EXPECT_EQ(shown(endless), 2);
    EXPECT_EQ(shown(paused), 2);
    EXPECT_EQ(shown(once), 1);
    EXPECT_EQ(shown(twofold), 3) << "pauses after one round";
    pass(2s);
    EXPECT_EQ(shown(once), 3);
    // The single run ends on its last frame and leaves no action behind, while the endless one
    // keeps its action.
    EXPECT_EQ(once->numberOfRunningActions(), 0u);
    EXPECT_EQ(endless->numberOfRunningActions(), 1u);
}

TEST_F(CommonSprites, AnItemShowsOnItsBackground)
{
    madeUp({"200000"});
    Node* box = Node::create();
    CCLabelQJ* name = CCLabelQJ::create("old");
    // An item that the table does not know must add no pictures, and must clear the old name so
    // that it does not pass for the item's.
    ToolController::getInstance()->m_toolInfos.erase(200000);
    Utils::createGoodsIcon(200000, box, {100, 100}, nullptr, name);
    EXPECT_STREQ(name->getString(), "");
    EXPECT_EQ(box->getChildrenCount(), 0);

    ToolController::getInstance()->m_toolInfos[200000].itemId = 200000;
    box->setContentSize({100, 100});
    Utils::createGoodsIcon(200000, box, {100, 100}, nullptr, name);
    ASSERT_TRUE(box->getChildByTag(99) && box->getChildByTag(100));
    // The background, tag 100, is scaled to fill the box; the item's picture, tag 99, sits 2.5
    // short of the middle in both directions.
    EXPECT_EQ(box->getChildByTag(100)->boundingBox(), Rect(0, 0, 100, 100));
    EXPECT_EQ(box->getChildByTag(99)->getPosition(), Point(47.5f, 47.5f));
    // The table belongs to a singleton and would carry the entry into later cases.
    ToolController::getInstance()->m_toolInfos.erase(200000);
}

TEST_F(CommonSprites, AButtonLooksTheSameInAllItsStates)
{
    Button* button = Button::create("old", "", 20);
    Utils::setButtonTitle(button, "new");
    Utils::setButtonTitleColor(button, {1, 2, 3});
    // A frame that does not exist still gives the button a background, whereas a null name leaves
    // the present one untouched.
    Utils::setButtonSprite(button, "no such frame.png");
    NineSprite* background = button->getBackgroundSpriteForState(ControlState::normal);
    Utils::setButtonSprite(button, nullptr);
    EXPECT_EQ(button->getBackgroundSpriteForState(ControlState::normal), background);
    // Title, colour and background are kept for each state, so a setter that missed one would show
    // only while the button is pressed or disabled.
    for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::disabled})
    {
        EXPECT_EQ(button->getTitleForState(state), "new");
        EXPECT_EQ(button->getTitleColorForState(state), Color3B(1, 2, 3));
        EXPECT_TRUE(button->getBackgroundSpriteForState(state));
    }
    Utils::setButtonTitlePoint(button, {30, 40});
    EXPECT_EQ(button->getTitleLabel()->getPosition(), Point(30, 40));
}

TEST_F(CommonSprites, PanelsAreTiledBetweenTheirCorners)
{
    CCLoadSprite::loadCommonResource();
    const Size corner = CCLoadSprite::createSprite("com_1000LeftTop.png")->getContentSize();
    const struct
    {
        float corners;
        int tiles;
    } panels[] = {{1.9f, 4}, {2, 9}};
    // At 1.9 corners across, the four corners already cover the panel and nothing goes between
    // them. From 2 on there are 9 tiles: the corners, four sides and the middle.
    for (const auto& [corners, tiles] : panels)
    {
        Node* panel = Node::create();
        panel->setContentSize(corner * corners);
        Utils::setComPanelBack(panel, 1);
        // Kind 1 adds nothing; kind 0 adds a single node that holds all the tiles.
        EXPECT_EQ(panel->getChildrenCount(), 0);
        Utils::setComPanelBack(panel, 0);
        ASSERT_EQ(panel->getChildrenCount(), 1);
        EXPECT_EQ(panel->getChildren()[0]->getChildrenCount(), tiles) << corners;
    }

    LayerColor* panel = LayerColor::create({0, 0, 0, 255}, 560, 700);
    panel->setPosition(40, 200);
    Utils::setComPanelBack(panel, 0);
    Utils::setFourNailsToBack(panel);
    scene()->addChild(panel);
    std::vector<Node*> colored;
    Utils::getRGBAProtocols(scene(), colored);
    // The search starts at the scene but lists neither the scene nor the tiles and nails, only the
    // coloured layer.
    EXPECT_EQ(colored, std::vector<Node*>{panel});
    // The second argument is the number of nodes that follow and must match them. A null among
    // them is skipped.
    Utils::setNodeShow(false, 2, panel, nullptr);
    EXPECT_FALSE(panel->isVisible());
    Utils::setNodeShow(true, 1, panel);
    picture("Panel");
}

TEST_F(CommonSprites, ARectangleGlowsOnAllSides)
{
    CCLoadSprite::loadCommonResource();
    // The glow is made of particles, so their controller has to be ready before createGlowRect().
    ParticleController::initParticle();
    Node* panel = LayerColor::create({20, 30, 50, 255}, 400, 500);
    panel->setPosition(120, 300);
    scene()->addChild(panel);
    Utils::setComPanelRedBack(panel);
    Utils::createHeadImg(panel, "1", "0", 0, 100);
    // The portrait was added last, hence the last child.
    panel->getChildren().back()->setPosition(200, 250);
    Node* glow = Utils::createGlowRect({0, 0, 400, 500});
    ASSERT_TRUE(glow);
    EXPECT_EQ(glow->getChildrenCount(), 16);
    panel->addChild(glow);
    pass(2s);
    picture("Glow");
}
