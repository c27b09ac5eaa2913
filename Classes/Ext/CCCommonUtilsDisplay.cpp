/*
 * Builds decorated sprites, panels and particles, and runs attention actions on nodes that the
 * caller supplies. Tints pass through one chain: a hue becomes RGB bytes, addFilterSprite hands
 * them to the filter together with brightness, contrast and saturation, and the item and flag
 * backgrounds pick the numbers for it. Panel helpers read a node's content size once and add
 * children to match, so the node needs its final size before they are called. Nothing is kept
 * between calls; results live in the node tree or go back to the caller.
 */
#include "Ext/CCCommonUtils.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/FilterSprite.h"
#include "Ext/GUI/ZVHeadImgNode.h"
#include "controller/ParticleController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteBatch.h"

#include <cmath>

// Tinted pieces, panels, glows and attention

Color3B CCCommonUtils::covertHSBToRGB(int hue, float saturation, float brightness)
{
    // Hue is expected from 0 to 359, where part is the fraction of the way through the sixth. For
    // hue 137, saturation 0.7 and brightness 1, sixth is 2 and part about 0.283, so v is 255, p 76
    // and t 127, and case 2 gives the green (76, 255, 127).
    const int sixth = hue / 60 % 6;
    const float part = static_cast<float>(hue) / 60 - static_cast<float>(sixth);
    // Saturation and brightness must stay within 0 to 1, or the value no longer fits the byte; 1
    // becomes 255.
    const auto channel = [](float value) { return static_cast<uint8_t>(std::floor(value * 255)); };
    const uint8_t v = channel(brightness);
    const uint8_t p = channel(brightness * (1 - saturation));
    const uint8_t q = channel(brightness * (1 - part * saturation));
    const uint8_t t = channel(brightness * (1 - (1 - part) * saturation));
    switch (sixth)
    {
    case 0:
        return {v, t, p};
    case 1:
        return {q, v, p};
    case 2:
        return {p, v, t};
    case 3:
        return {p, q, v};
    case 4:
        return {t, p, v};
    case 5:
        return {v, p, q};
    // Reached through a negative remainder: a hue of -90 gives -1 and so black.
    default:
        return {0, 0, 0};
    }
}

FilterSprite* CCCommonUtils::addFilterSprite(const std::string& frameName, const Color3B& color,
                                             float brightness, float contrast, float saturation)
{
    FilterSprite* sprite = FilterSprite::createWithSpriteFrameName(frameName);
    // A null sprite is passed on to the caller instead of being tinted.
    if (sprite)
        sprite->setParam(color, brightness, contrast, saturation);
    return sprite;
}

Sprite* CCCommonUtils::getItemBGByColor(int grade)
{
    // Hue and saturation go to covertHSBToRGB at full brightness. The filter holds brightness,
    // contrast and saturation, in the order that addFilterSprite takes them.
    struct Tint
    {
        int hue;
        float saturation;
        float filter[3];
    };
    // Row 0 belongs to grade 1, so the order of the rows is the order of the grades.
    static constexpr Tint tints[] = {
        {137, 0.7f, {0.02f, 1.06f, 0.94f}},  {201, 0.81f, {0.02f, 1.06f, 2.45f}},
        {293, 0.61f, {0.02f, 1.04f, 0.94f}}, {27, 0.7f, {0.06f, 1.06f, 0.94f}},
        {48, 0.75f, {0.02f, 1.24f, 1.64f}},
    };
    if (grade == 0)
        return CCLoadSprite::createSprite("tool_1.png");
    // Keeps the index below within the five rows; grade 6 therefore gets this picture too, not a
    // tint.
    if (grade < 0 || grade > 5)
        return CCLoadSprite::createSprite("no_iconFlag.png");
    const Tint& tint = tints[grade - 1];
    return addFilterSprite("tool_1.png", covertHSBToRGB(tint.hue, tint.saturation, 1), tint.filter[0],
                           tint.filter[1], tint.filter[2]);
}

// In colour, ranks 4 and 5 have pictures of their own, while the others tint the plain one: hue 48
// for rank 1, 76 for rank 2, 197 for the rest. In gray, rank 5 alone goes through the filter, with
// its saturation at 0.
static Sprite* allianceFlagBackground(int rank, bool gray)
{
    constexpr const char* plain = "Alliance_Flag_Gre.png";
    if (gray)
        return rank == 5 ? CCCommonUtils::addFilterSprite(plain, {255, 255, 255}, 0.04f, 1.01f, 0)
                         : CCLoadSprite::createSprite(plain);
    if (rank == 4)
        return CCLoadSprite::createSprite("Alliance_Flag_04.png");
    if (rank == 5)
        return CCLoadSprite::createSprite("Alliance_Flag_05.png");
    const int hue = rank == 1 ? 48 : rank == 2 ? 76 : 197;
    return CCCommonUtils::addFilterSprite(plain, CCCommonUtils::covertHSBToRGB(hue, 1, 1), 0, 1, 3.12f);
}

void CCCommonUtils::changeAllianceFlagBGByRank(Sprite* flag, int rank, bool gray)
{
    // The background becomes a sibling of the flag, not its child, so a flag that has no parent
    // yet is left as it is.
    if (flag && flag->getParent())
        flag->getParent()->addChild(allianceFlagBackground(rank, gray));
}

void CCCommonUtils::createHeadImg(Node* parent, const std::string& uid, const std::string& pic, int picVer,
                                  int maxSize)
{
    // An empty name and "0" both mean that no portrait was chosen. This picture is added first so
    // that the custom one, if there is one, comes to lie over it.
    Sprite* portrait = CCLoadSprite::createSprite(pic.empty() || pic == "0" ? "g026.png" : pic + ".png");
    parent->addChild(setSpriteMaxSize(portrait, maxSize, false));
    if (isUseCustomPic(picVer))
        ZVHeadImgNode::create()->initHeadImgUrl2(parent, getCustomPicUrl(uid, picVer), 1,
                                                 static_cast<float>(maxSize), true, {0, 0});
}

/** Tiles of one frame side by side, as far as whole corners are left. */
static void tile(SpriteBatch* batch, const char* frame, const Point& anchor, const Point& from,
                 const Point& to, const Size& step)
{
    // A step of 0 would never move the loops below towards their end.
    if (step.width <= 0 || step.height <= 0)
        return;
    // The end is inclusive. With height 100 and corners of 20, a side runs from 20 to 80 and gets
    // pieces at 20, 40, 60 and 80. If the start lies beyond the end, as in an area smaller than
    // two corners, nothing is added.
    for (float x = from.x; x <= to.x; x += step.width)
    {
        for (float y = from.y; y <= to.y; y += step.height)
        {
            Sprite* piece = CCLoadSprite::createSprite(frame);
            piece->setAnchorPoint(anchor);
            piece->setPosition(x, y);
            batch->addChild(piece);
        }
    }
}

void CCCommonUtils::setComPanelBack(Node* node, int style)
{
    if (!node || style != 0)
        return;
    const Size area = node->getContentSize();
    Sprite* leftTop = CCLoadSprite::createSprite("com_1000LeftTop.png");
    // The batch is made for the texture of this corner, so the frames of all the other pieces have
    // to lie on that same texture.
    SpriteBatch* batch = SpriteBatch::createWithTexture(leftTop->getTexture());
    batch->setContentSize(area);
    node->addChild(batch);

    const auto addCorner = [batch, &area](Sprite* corner, const Point& anchor)
    {
        // The anchor serves twice, as the sprite's own anchor and as its share of the area: {1, 1}
        // puts the corner's top right point on the panel's top right point, so it stays inside.
        corner->setAnchorPoint(anchor);
        corner->setPosition(area.width * anchor.x, area.height * anchor.y);
        // The higher order keeps corners above the edge tiles, whose last piece may reach under
        // them.
        batch->addChild(corner, 100);
    };
    addCorner(leftTop, {0, 1});
    addCorner(CCLoadSprite::createSprite("com_1000LeftBottom.png"), {0, 0});
    addCorner(CCLoadSprite::createSprite("com_100RightTop.png"), {1, 1});
    addCorner(CCLoadSprite::createSprite("com_1000RightBottom.png"), {1, 0});

    const Size corner = leftTop->getContentSize();
    const float right = area.width - corner.width;
    const float top = area.height - corner.height;
    // Each edge keeps one coordinate equal in from and to, which makes a single row or column. The
    // anchors turn the pieces inwards from the panel's border.
    tile(batch, "com_1000leftCenter.png", {0, 0}, {0, corner.height}, {0, top}, corner);
    tile(batch, "com_1000RightCenter.png", {1, 0}, {area.width, corner.height}, {area.width, top}, corner);
    tile(batch, "com_100CenterTop.png", {0, 1}, {corner.width, area.height}, {right, area.height}, corner);
    tile(batch, "com_1000CenterBottom.png", {0, 0}, {corner.width, 0}, {right, 0}, corner);
    // The middle steps by the size of its own picture rather than by the corner's.
    tile(batch, "com_1000_BackCenter.png", {0, 0}, {corner.width, corner.height}, {right, top},
         CCLoadSprite::createSprite("com_1000_BackCenter.png")->getContentSize());
}

void CCCommonUtils::setFourNailsToBack(Node* node)
{
    constexpr float inset = 20;
    const Size& area = node->getContentSize();
    const auto addNail = [node](float x, float y, int z)
    {
        Sprite* nail = CCLoadSprite::createSprite("com1001_td.png");
        nail->setPosition(x, y);
        node->addChild(nail, z);
    };
    addNail(inset, area.height - inset, 10000);
    addNail(inset, inset, 1000);
    addNail(area.width - inset, area.height - inset, 10000);
    addNail(area.width - inset, inset, 10000);
}

void CCCommonUtils::setComPanelRedBack(Node* node)
{
    const Size& area = node->getContentSize();
    NineSprite* back = CCLoadSprite::createScale9Sprite("com_1000_packagedi.png");
    back->setPreferredSize(area);
    // Centre anchor and centre position together make the stretched picture cover the node
    // exactly.
    back->setAnchorPoint({0.5f, 0.5f});
    back->setPosition(area.width / 2, area.height / 2);
    node->addChild(back);
}

void CCCommonUtils::runTouchNodeScale(Node* node)
{
    // Ends a pulse that is still running, so quick taps don't overlap, but also every other action
    // on the node. The pulse finishes at scale 1, whatever scale the node had before.
    node->stopAllActions();
    node->runAction(Sequence::create(ScaleTo::create(0.1f, 1.13f), ScaleTo::create(0.15f, 1)));
}

void CCCommonUtils::playNodeRotation(Node* node)
{
    if (!node)
        return;
    const auto turn = [](float degrees) { return RotateBy::create(0.1f, degrees); };
    // The turns add up to 0 (15 - 30 + 22 - 14 + 7), so each round ends at the angle where it
    // began; change one alone and the node drifts. The swing takes half a second and then rests
    // for two.
    node->runAction(RepeatForever::create(
        Sequence::create(turn(15), turn(-30), turn(22), turn(-14), turn(7), DelayTime::create(2))));
}

ParticleBatchNode* CCCommonUtils::createGlowRect(const Rect& rect)
{
    ParticleBatchNode* batch = ParticleController::createParticleBatch();
    if (!batch)
        return nullptr;
    // Lays four fires, numbered 1 to 4, over the same side. Spread reaches to both sides of the
    // middle, hence half the length. The number passed to createParticle grows with the length: a
    // side of 300 passes 100.
    const auto addSide = [batch](const char* kind, float length, const Point& spread, const Point& middle)
    {
        for (int i = 1; i <= 4; ++i)
        {
            const std::string name = kind + std::to_string(i);
            ParticleSystem* fire = ParticleController::createParticle(name, {}, static_cast<int>(length / 3));
            // A kind that can't be created is left out, and the others still burn.
            if (!fire)
                continue;
            fire->setPositionVariance(spread);
            fire->setPosition(middle);
            batch->addChild(fire);
        }
    };
    const auto [width, height] = rect.size;
    addSide("ShowFire_", width, {width / 2, 0}, {rect.midX(), rect.minY()});
    addSide("ShowFire_", width, {width / 2, 0}, {rect.midX(), rect.maxY() - 7.5f});
    addSide("ShowFireUp_", height, {0, height / 2}, {rect.minX(), rect.midY()});
    addSide("ShowFireUp_", height, {0, height / 2}, {rect.maxX(), rect.midY()});
    return batch;
}

void CCCommonUtils::getPointsAtCircle(float radius, const Point& centre, int count,
                                      std::vector<Point>& points)
{
    // A full turn in radians, divided evenly. With count 4, radius 10 and centre (0, 0) the points
    // are about (10, 0), (0, 10), (-10, 0) and (0, -10). They are appended to what the vector
    // already holds, and a count of 0 adds none.
    const float step = 6.28318f / static_cast<float>(count);
    for (int i = 0; i < count; ++i)
    {
        const float angle = step * static_cast<float>(i);
        points.push_back(centre + Point(std::cos(angle), std::sin(angle)) * radius);
    }
}
