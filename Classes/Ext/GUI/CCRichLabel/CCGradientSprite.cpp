/*
 * Paints a gradient by giving the four corners of a sprite's quad their own colours, which the
 * renderer blends in between. The setters store their value and lead to `updateColor`, which works
 * out all corners anew from the displayed colour, the end colour, both opacities and the vector.
 */
#include "Ext/GUI/CCRichLabel/CCGradientSprite.h"

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"

#include <cmath>

CCGradientSprite* CCGradientSprite::create()
{
    return createWith<CCGradientSprite>(&Sprite::init);
}

CCGradientSprite* CCGradientSprite::create(const std::string& file)
{
    return createWith<CCGradientSprite>(
        static_cast<bool (Sprite::*)(const std::string&)>(&Sprite::initWithFile), file);
}

CCGradientSprite* CCGradientSprite::create(const std::string& file, const Rect& rect)
{
    return createWith<CCGradientSprite>(
        static_cast<bool (Sprite::*)(const std::string&, const Rect&)>(&Sprite::initWithFile), file, rect);
}

CCGradientSprite* CCGradientSprite::createWithTexture(Texture* texture)
{
    return createWith<CCGradientSprite>(static_cast<bool (Sprite::*)(Texture*)>(&Sprite::initWithTexture),
                                        texture);
}

CCGradientSprite* CCGradientSprite::createWithTexture(Texture* texture, const Rect& rect)
{
    return createWith<CCGradientSprite>(
        static_cast<bool (Sprite::*)(Texture*, const Rect&, bool)>(&Sprite::initWithTexture), texture, rect,
        false);
}

CCGradientSprite* CCGradientSprite::createWithSpriteFrame(SpriteFrame* frame)
{
    return frame ? createWith<CCGradientSprite>(&Sprite::initWithSpriteFrame, frame) : nullptr;
}

CCGradientSprite* CCGradientSprite::createWithSpriteFrameName(const std::string& name)
{
    SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(name);
    EXPECT_THAT_OR_LOG(frame, "Invalid spriteFrameName: %s", name.c_str());
    return createWithSpriteFrame(frame);
}

void CCGradientSprite::setColor(const Color4B& start, const Color4B& end, const Point& vector)
{
    // The fields come before the base call, so that a repaint from there already uses the new end
    // and vector.
    m_endColor = {end.r, end.g, end.b};
    m_startOpacity = start.a;
    m_endOpacity = end.a;
    m_vector = vector;
    Sprite::setColor({start.r, start.g, start.b});
}

void CCGradientSprite::updateColor()
{
    Sprite::updateColor();
    const float length = m_vector.length();
    // A vector without length has no direction to divide by; the corners stay as the base class
    // painted them.
    if (!(length > 0))
        return;
    const float root = std::sqrt(2.f);
    Point along = m_vector / length;
    // Stretches the direction until the outermost corners get exactly 1 and 0. For (1, 0) the
    // factor is 1.414, so the left corners get share 1 and the right ones 0; uncompressed they
    // would get about 0.85 and 0.15. A diagonal has factor 1 and stays as it is.
    if (m_compressed)
        along = along * (root / (std::fabs(along.x) + std::fabs(along.y)));

    const Color3B start = getDisplayedColor();
    const float opacity = static_cast<float>(getDisplayedOpacity()) / 255;
    Quad& corners = quad();
    const auto paint = [&](Vertex& corner, float x, float y)
    {
        // 1 is the start colour and 0 the end, so the run begins on the side that the vector
        // points away from.
        const float share = (root - x * along.x - y * along.y) / (2 * root);
        const auto between = [share](float from, float to)
        { return static_cast<uint8_t>(std::clamp(to + (from - to) * share, 0.f, 255.f)); };
        const uint8_t alpha = between(m_startOpacity * opacity, m_endOpacity * opacity);
        // Premultiplies where the sprite asks for it: alpha 128 turns a channel of 200 into 100.
        const float strength = isOpacityModifyRGB() ? static_cast<float>(alpha) / 255 : 1;
        const auto channel = [&](uint8_t from, uint8_t to)
        { return static_cast<uint8_t>(between(from, to) * strength); };
        corner.color = {channel(start.r, m_endColor.r), channel(start.g, m_endColor.g),
                        channel(start.b, m_endColor.b), alpha};
    };
    paint(corners.bottomLeft, -1, -1);
    paint(corners.bottomRight, 1, -1);
    paint(corners.topLeft, -1, 1);
    paint(corners.topRight, 1, 1);
}
