/*
 * Builds and alters what is drawn: frame animations, gray or lightened sprites, item icons with
 * their amount, button looks and the crossings of lines. The effect methods share startAnimations,
 * which loads the frames and resets the sprite, and differ in how they string the animations
 * together. createGoodsIcon looks an item up, has its picture and amount added to the parent, and
 * fills the labels. Most results are nodes handed to the scene; the crossing methods are pure
 * arithmetic on points.
 */
#include "Ext/CCCommonUtils.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberedName.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/action/Animation.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Image.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/ShaderCache.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "engine/text/BitmapLabel.h"

#include <algorithm>
#include <cstdlib>

// Sprites, item icons, buttons and lines

/** Animations of the frames that a pattern names, from 1 on; one for each number of frames. */
static std::vector<Animate*> startAnimations(Sprite* sprite, const std::string& pattern, int shownIndex,
                                             float frameDelay, std::initializer_list<int> counts)
{
    std::vector<Animate*> animations;
    // The index runs on from one animation to the next: counts of 3 and 5 give frames 1 to 3 and 4
    // to 8.
    int index = 0;
    for (const int count : counts)
    {
        Animation* animation = Animation::create();
        animation->setDelayPerUnit(frameDelay);
        for (int last = index + count; index < last; ++index)
        {
            SpriteFrame* frame = CCLoadSprite::loadResource(numberedName(pattern, index + 1));
            // The frame is used unchecked, so each number up to the total must name an existing
            // one.
            frame->getTexture()->setSmooth(true);
            animation->addSpriteFrame(frame);
            // shownIndex counts from 0 while names count from 1, so 0 shows frame 1 until the
            // animation starts. An index outside the frames leaves the present picture.
            if (index == shownIndex)
                sprite->setDisplayFrame(frame);
        }
        animations.push_back(Animate::create(animation));
    }
    // The sprite now hangs from its lower left corner at full size, so a caller who wants another
    // anchor or scale must set it afterwards. Stopping the actions keeps an earlier effect from
    // running alongside the new one.
    sprite->setAnchorPoint({0, 0});
    sprite->setScale(1);
    sprite->stopAllActions();
    return animations;
}

void CCCommonUtils::makeEffectSpr(Sprite* sprite, const std::string& pattern, int count, float frameDelay,
                                  int startIndex)
{
    const auto animations = startAnimations(sprite, pattern, startIndex, frameDelay, {count});
    sprite->runAction(RepeatForever::create(animations[0]));
}

void CCCommonUtils::makeInternalEffectSpr(Sprite* sprite, const std::string& pattern, int count,
                                          float frameDelay, int startIndex, float pause)
{
    const auto animations = startAnimations(sprite, pattern, startIndex, frameDelay, {count});
    // The pause stands inside the repeated sequence, so it comes before every round, the first
    // included.
    sprite->runAction(RepeatForever::create(Sequence::create(DelayTime::create(pause), animations[0])));
}

void CCCommonUtils::makeOnceEffectSpr(Sprite* sprite, const std::string& pattern, int count, float startDelay,
                                      float frameDelay)
{
    const auto animations = startAnimations(sprite, pattern, 0, frameDelay, {count});
    // The first frame is already on the sprite during the delay, and the sequence is not repeated.
    sprite->runAction(Sequence::create(DelayTime::create(startDelay), animations[0]));
}

void CCCommonUtils::makeTwoAnimatSpr(Sprite* sprite, const std::string& pattern, int count, int split,
                                     float frameDelay, int startIndex)
{
    // With a count of 8 and a split of 3, frames 1 to 3 form the part that repeats and 4 to 8 the
    // part played once per round.
    const auto animations = startAnimations(sprite, pattern, startIndex, frameDelay, {split, count - split});
    // The first part plays 4 to 23 times, followed by a pause of 2 to 4 seconds. Both are drawn
    // once per call, so sprites set up alike fall out of step, yet each keeps its own rhythm.
    const unsigned rounds = lrand48() % 20 + 4;
    const auto pause = static_cast<float>(lrand48() % 3 + 2);
    sprite->runAction(RepeatForever::create(
        Sequence::create(Repeat::create(animations[0], rounds), animations[1], DelayTime::create(pause))));
}

void CCCommonUtils::setSpriteGray(Sprite* sprite, bool gray)
{
    if (!sprite)
        return;
    // ETC1 textures carry no alpha, so a sprite with a separate alpha texture needs a shader that
    // reads both. The plain shaders would lose its transparency.
    const bool hasAlphaTexture = sprite->getTexture() && sprite->getTexture()->getAlphaTexture();
    const char* key = hasAlphaTexture ? gray ? ShaderCache::positionETC1Gray : ShaderCache::positionETC1A
                      : gray          ? ShaderCache::positionTextureGray
                                      : ShaderCache::positionTexture;
    sprite->setShaderProgram(ShaderCache::shared()->programForKey(key));
}

/** What the sprite shows, wherever it stands and however large. */
static Image* imageOf(Sprite* sprite)
{
    const Size& size = sprite->getContentSize();
    const Point position = sprite->getPosition();
    const Point anchor = sprite->getAnchorPoint();
    const float scaleX = sprite->getScaleX();
    const float scaleY = sprite->getScaleY();
    // The sprite is moved to the origin at scale 1 so that it fills the target exactly, and is put
    // back after drawing. Anything that returns early in between would leave it displaced.
    sprite->setPosition({0, 0});
    sprite->setAnchorPoint({0, 0});
    sprite->setScale(1);
    RenderTexture* target =
        RenderTexture::create(static_cast<int>(size.width), static_cast<int>(size.height));
    target->beginWithClear(0, 0, 0, 0);
    target->drawNode(sprite);
    target->end();
    sprite->setPosition(position);
    sprite->setAnchorPoint(anchor);
    sprite->setScale(scaleX, scaleY);
    return target->newImage();
}

Sprite* CCCommonUtils::graylightWithCCSprite(Sprite* sprite, bool light)
{
    Image* image = imageOf(sprite);
    // When no image could be made the caller still gets a sprite, an empty one.
    if (!image)
        return Sprite::create();

    unsigned char* const end = image->getData() + image->getDataLength();
    for (unsigned char* pixel = image->getData(); pixel < end; pixel += image->getBytesPerPixel())
    {
        // Lightening adds 50 to each colour and stops at 255: 100 becomes 150 and 230 becomes 255.
        // The gray weights add up to 0.9, so white turns into 229 and the picture also darkens a
        // little. The gray value is computed before fill_n writes, so it rests on the three old
        // colours. A fourth byte, the alpha, is left as it is.
        if (light)
            std::transform(pixel, pixel + 3, pixel, [](int channel) { return std::min(channel + 50, 255); });
        else
            std::fill_n(pixel, 3,
                        static_cast<unsigned char>(0.2 * pixel[0] + 0.4 * pixel[1] + 0.3 * pixel[2]));
    }
    auto* texture = new Texture;
    texture->initWithImage(image);
    Sprite* copy = Sprite::createWithTexture(texture);
    // Gives up the reference from new; from here on the sprite's own reference keeps the texture
    // alive.
    texture->release();
    return copy;
}

Sprite* CCCommonUtils::createGraySprite(const std::string& frameName)
{
    return CCLoadSprite::createSprite(frameName);
}

Sprite* CCCommonUtils::setSpriteMaxSize(Sprite* sprite, int maxSize, bool force)
{
    if (!sprite)
        return sprite;
    const Size& size = sprite->getContentSize();
    const float longest = std::max(size.width, size.height);
    // One factor for both directions keeps the proportions: 200 x 100 with a maximum of 50 is
    // scaled by 0.25. Without force a smaller sprite keeps the scale it has; with force 40 x 20
    // grows by 1.25. A sprite without size is left alone, which avoids a division by zero.
    if (longest > 0 && (force || longest > static_cast<float>(maxSize)))
        sprite->setScale(static_cast<float>(static_cast<double>(maxSize) / longest));
    return sprite;
}

void CCCommonUtils::fitContainerSizeAndAddChild(Node* container, Node* child, int mode)
{
    const Size& room = container->getContentSize();
    const Size& size = child->getContentSize();
    // For a room of 100 x 50 and a child of 200 x 200, mode 0 stretches by 0.5 and 0.25, mode 1
    // scales by 0.5 and may overflow in height, and mode 2 scales by 0.25. With any other mode the
    // child is not added at all. The child must have a size other than zero.
    if (mode == 0)
        child->setScale(room.width / size.width, room.height / size.height);
    else if (mode == 1)
        child->setScale(room.width / size.width);
    else if (mode == 2)
        child->setScale(room.height / size.height);
    else
        return;
    child->setAnchorPoint({0.5f, 0.5f});
    child->setPosition(room.width / 2, room.height / 2);
    container->addChild(child);
}

void CCCommonUtils::getRGBAProtocols(Node* node, std::vector<Node*>& out)
{
    for (Node* child : node->getChildren())
    {
        // The search does not go below a coloured child, so what lies under it is not listed. The
        // starting node itself is not tested, and out is appended to without being emptied first.
        if (child->asColored())
            out.push_back(child);
        else
            getRGBAProtocols(child, out);
    }
}

void CCCommonUtils::showNodes(bool visible, int count, Node* const* nodes)
{
    // The array must hold count entries; null ones among them are skipped.
    for (int i = 0; i < count; ++i)
    {
        if (nodes[i])
            nodes[i]->setVisible(visible);
    }
}

void CCCommonUtils::addGoodsAmount(const ToolInfo& item, Node* parent, const Size& boxSize)
{
    const float height = boxSize.height * 0.3f;
    NineSprite* badge = CCLoadSprite::createScale9Sprite("BG_quatnity.png");
    badge->setColor(CCCommonUtils::getItemColor(item.color));
    badge->setOpacity(200);
    badge->setPreferredSize({boxSize.width, height});
    parent->addChild(badge);

    const auto amount = static_cast<long>(integerOf(item.getPara()));
    BitmapLabel* number = BitmapLabel::create(CC_ITOA_K(amount), "pve_fnt_boss.fnt");
    if (!number)
        return;
    const Size& size = number->getContentSize();
    // The smaller ratio makes the number fit both ways: in a box of 100 x 100 the badge is 30
    // high, and a number of 120 x 40 is scaled by 0.75, not 0.83.
    number->setScale(std::min(height / size.height, boxSize.width / size.width));
    parent->addChild(number);
    // Without a size the parent's origin is taken as the middle of the picture, so only the height
    // is shifted. Otherwise a box of 100 x 100 puts the number at (50, 65).
    if (parent->getContentSize() == Size())
        number->setPositionY(height * 0.5f);
    else
        number->setPosition(boxSize.width * 0.5f, boxSize.width * 0.5f + height * 0.5f);
    // Must follow the placing of the number, whose position it copies.
    badge->setPosition(number->getPosition());
}

/** The picture on its background, in the parent's lower left or, without a size, round its origin. */
static void addItemPicture(const ToolInfo& item, Node* parent, const Size& boxSize, float opacity)
{
    constexpr int backgroundTag = 100;
    constexpr int iconTag = 99;
    constexpr int amountTypes[] = {3, 15};

    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(item.itemId)), true,
                                              CCLoadSpriteType::goods);
    // Without an icon nothing is added, not even the background.
    if (!icon)
        return;
    // The opacity must lie between 0 and 255, as it is cut to one byte.
    icon->setOpacity(static_cast<uint8_t>(opacity));
    Sprite* background = CCLoadSprite::createSprite(CCCommonUtils::getToolBgByColor(item.color));
    CCCommonUtils::setSpriteMaxSize(background, static_cast<int>(boxSize.width), true);
    parent->addChild(background, 0, backgroundTag);
    // The icon is 5 smaller than its background, which is added first and so lies beneath it.
    CCCommonUtils::setSpriteMaxSize(icon, static_cast<int>(boxSize.width - 5), true);
    parent->addChild(icon, 0, iconTag);
    if (std::find(std::begin(amountTypes), std::end(amountTypes), item.type) != std::end(amountTypes) &&
        !item.getPara().empty())
        CCCommonUtils::addGoodsAmount(item, parent, boxSize);
    // A parent without size keeps both at its origin. For a box 100 wide the background goes to
    // (50, 50) and the icon to (47.5, 47.5).
    if (parent->getContentSize() != Size())
    {
        background->setPosition(boxSize.width * 0.5f, boxSize.width * 0.5f);
        icon->setPosition((boxSize.width - 5) * 0.5f, (boxSize.width - 5) * 0.5f);
    }
}

void CCCommonUtils::createGoodsIcon(int itemId, Node* parent, const Size& boxSize, CCLabelQJ* countLabel,
                                    CCLabelQJ* nameLabel, CCLabelQJ* descriptionLabel, float opacity)
{
    const auto show = [](CCLabelQJ* label, const std::string& text)
    {
        if (label)
            label->setString(text);
    };
    // An unknown item empties the labels, so that they do not go on showing the one before, and
    // leaves the parent untouched.
    if (!ToolController::getInstance()->m_toolInfos.contains(itemId))
    {
        for (CCLabelQJ* label : {countLabel, nameLabel, descriptionLabel})
            show(label, "");
        return;
    }
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(itemId);
    // Nothing is removed from the parent first: a caller who reuses one must clear the old picture
    // himself.
    if (parent)
        addItemPicture(item, parent, boxSize, opacity);
    show(nameLabel, item.getName());
    // The label is tested here, although show does so too, to spare looking up a text that nobody
    // displays.
    if (descriptionLabel)
        show(descriptionLabel, localText(item.des));
    show(countLabel, CC_CMDITOA(item.getCNT()));
}

// The setters below go through these three states, since a state left out would keep its old look.
static constexpr unsigned buttonStates[] = {ControlState::normal, ControlState::highlighted,
                                            ControlState::disabled};

void CCCommonUtils::setButtonTitle(Button* button, const std::string& title)
{
    if (!button)
        return;
    for (const unsigned state : buttonStates)
        button->setTitleForState(title, state);
}

void CCCommonUtils::setButtonTitleColor(Button* button, const Color3B& color)
{
    if (!button)
        return;
    for (const unsigned state : buttonStates)
        button->setTitleColorForState(color, state);
}

void CCCommonUtils::setButtonTitlePoint(Button* button, const Point& point)
{
    Node* title = button ? button->getTitleLabel() : nullptr;
    if (!title)
        return;
    // With the anchor in the middle, the point means the centre of the title.
    title->setAnchorPoint({0.5f, 0.5f});
    title->setPosition(point);
}

void CCCommonUtils::setButtonSprite(Button* button, const char* frameName)
{
    if (!button || !frameName)
        return;
    // A sprite is made for each state, so that no two states share one node.
    for (const unsigned state : buttonStates)
        button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite(frameName), state);
}

Point CCCommonUtils::getCrossPoint(const std::vector<Point>& segments, const Point& from, const Point& to)
{
    const std::vector<Point> points = getCrossPoints(segments, from, to);
    // The first crossing follows the order of the segments, not the distance from the start. (-1,
    // -1) stands for none, so callers whose lines may run through that point should use
    // getCrossPoints.
    return points.empty() ? Point(-1, -1) : points.front();
}

std::vector<Point> CCCommonUtils::getCrossPoints(const std::vector<Point>& segments, const Point& from,
                                                 const Point& to)
{
    // Twice the area of the triangle: its sign tells on which side of a-b the point c lies.
    const auto side = [](const Point& a, const Point& b, const Point& c)
    { return (a.x - c.x) * (b.y - c.y) - (a.y - c.y) * (b.x - c.x); };

    std::vector<Point> points;
    // Points are taken in pairs, 0 with 1 and 2 with 3, and an odd one at the end is ignored. A
    // connected outline must therefore repeat its corners.
    for (size_t i = 0; i + 1 < segments.size(); i += 2)
    {
        const Point& a = segments[i];
        const Point& b = segments[i + 1];
        const float d1 = side(a, b, from);
        const float d2 = side(a, b, to);
        const float d3 = side(from, to, a);
        // The four areas are linked, so the one for b follows from the other three without another
        // call.
        const float d4 = d3 + d1 - d2;
        // The ends of each line must lie strictly on opposite sides of the other, so mere touching
        // does not count, and d2 - d1 cannot be zero. For a (0, 0), b (4, 0) and a line from (1,
        // -1) to (1, 1) the areas are -4, 4, 2 and -6; 2 / 8 is a quarter of the way from a to b,
        // which is (1, 0).
        if (d1 * d2 < 0 && d3 * d4 < 0)
            points.push_back(a + (b - a) * (d3 / (d2 - d1)));
    }
    return points;
}
