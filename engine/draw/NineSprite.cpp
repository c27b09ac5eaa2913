/*
 * Draws a picture frame as a grid of up to nine quads, so that it can be resized without
 * distorting its corners. The factories that take a picture lead through createWithSpriteFrame to
 * setSpriteFrame, which derives blending and size from the frame. Changes of size, insets or
 * blending end in markChanged. draw first asks the renderer to repeat the node; only if that fails
 * does it cut both axes with divide and hand over new quads.
 */
#include "engine/draw/NineSprite.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

#include <algorithm>

NineSprite* NineSprite::create()
{
    return createWith<NineSprite>(&NineSprite::init);
}

NineSprite* NineSprite::create(const std::string& file, const NineInsets& insets)
{
    // The whole texture becomes the frame, starting at its origin.
    Texture* texture = TextureCache::shared()->addImage(file);
    return texture ? createWithSpriteFrame(
                         SpriteFrame::createWithTexture(texture, Rect({}, texture->getContentSize())), insets)
                   : nullptr;
}

NineSprite* NineSprite::createWithSpriteFrame(SpriteFrame* frame, const NineInsets& insets)
{
    if (frame)
        return createWith<NineSprite>(&NineSprite::initWithSpriteFrame, frame, insets);
    LOG_WARN("a nine-part sprite got no frame");
    return nullptr;
}

NineSprite* NineSprite::createWithSpriteFrameName(const std::string& name, const NineInsets& insets)
{
    SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(name);
    if (frame)
        return createWithSpriteFrame(frame, insets);
    LOG_WARN("there is no sprite frame %s", name.c_str());
    return nullptr;
}

NineSprite* NineSprite::createWithSprite(Sprite* sprite, const NineInsets& insets)
{
    // A null sprite becomes a null frame, so the failure is logged in createWithSpriteFrame.
    return createWithSpriteFrame(sprite ? sprite->displayFrame() : nullptr, insets);
}

NineSprite::NineSprite()
{
    setAnchorPoint({0.5f, 0.5f});
}

NineSprite::~NineSprite() = default;

bool NineSprite::init()
{
    return true;
}

bool NineSprite::initWithSpriteFrame(SpriteFrame* frame, const NineInsets& insets)
{
    m_insets = insets;
    setSpriteFrame(frame);
    return frame;
}

// Replaces a blend function set earlier, so setBlendFunc has to come after this. A null frame is
// allowed: it gives the default blending and an empty size, and draw then shows nothing.
void NineSprite::setSpriteFrame(SpriteFrame* frame)
{
    m_frame = frame;
    Texture* texture = frame ? frame->getTexture() : nullptr;
    if (texture)
        texture->prepare();
    const bool premultiplied = texture && texture->hasPremultipliedAlpha();
    m_blend = premultiplied ? BlendFunc::premultiplied : BlendFunc();
    setOpacityModifyRGB(premultiplied);
    // Also calls markChanged, which is why there is no separate call here.
    setContentSize(getOriginalSize());
}

Size NineSprite::getOriginalSize() const
{
    return m_frame ? m_frame->getRect().size : Size();
}

void NineSprite::setContentSize(const Size& size)
{
    Colored<Node>::setContentSize(size);
    markChanged();
}

void NineSprite::setInsets(const NineInsets& insets)
{
    m_insets = insets;
    markChanged();
}

// Like the other three single setters, rebuilds the whole set in the order left, top, right,
// bottom and passes it through setInsets.
void NineSprite::setInsetLeft(float inset)
{
    setInsets({inset, m_insets.top, m_insets.right, m_insets.bottom});
}

void NineSprite::setInsetTop(float inset)
{
    setInsets({m_insets.left, inset, m_insets.right, m_insets.bottom});
}

void NineSprite::setInsetRight(float inset)
{
    setInsets({m_insets.left, m_insets.top, inset, m_insets.bottom});
}

void NineSprite::setInsetBottom(float inset)
{
    setInsets({m_insets.left, m_insets.top, m_insets.right, inset});
}

void NineSprite::setBlendFunc(BlendFunc blend)
{
    m_blend = blend;
    markChanged();
}

/** Four lines across the picture, and where they come to lie. Ends that don't fit share what there is. */
static void divide(float picture, float shown, float first, float last, float (&from)[4], float (&to)[4])
{
    const float ends = first + last;
    const float fit = ends > 0 ? std::min(1.f, std::max(shown, 0.f) / ends) : 1;
    const float lines[] = {0, first, picture - last, picture};
    std::copy_n(lines, 4, from);
    const float places[] = {0, first * fit, shown - last * fit, shown};
    std::copy_n(places, 4, to);
}

void NineSprite::draw()
{
    Renderer* renderer = Renderer::shared();
    if (renderer->repeat(this))
        return;
    Texture* texture = m_frame ? m_frame->getTexture() : nullptr;
    // The width is a divisor for the texture coordinates below.
    if (!texture || !texture->getPixelsWide())
        return;
    const Rect& rect = m_frame->getRect();
    const Size& size = getContentSize();
    NineInsets insets = m_insets;
    if (insets == NineInsets())
        insets = {rect.size.width / 3, rect.size.height / 3, rect.size.width / 3, rect.size.height / 3};
    float u[4], x[4], v[4], y[4];
    divide(rect.size.width, size.width, insets.left, insets.right, u, x);
    // The bottom inset comes first because y grows upwards, while rows in the sheet count
    // downwards; the vertex function turns v around for that.
    divide(rect.size.height, size.height, insets.bottom, insets.top, v, y);

    const Color4B color = vertexColor();
    const bool rotated = m_frame->isRotated();
    // The frame's size is that of the upright picture. For one of 40 x 20 stored turned, the top
    // left corner is read at origin + (20, 0) and the top right one at origin + (20, 40), so its
    // top edge runs down the right side of the area.
    const auto vertex = [&](int column, int row)
    {
        const float right = u[column];
        const float down = rect.size.height - v[row];
        // A turned picture lies on its right side in the sheet.
        const Point at = rect.origin + (rotated ? Point(rect.size.height - down, right) : Point(right, down));
        return Vertex{x[column],
                      y[row],
                      0,
                      color,
                      at.x / static_cast<float>(texture->getPixelsWide()),
                      at.y / static_cast<float>(texture->getPixelsHigh())};
    };
    Quad quads[9];
    int count = 0;
    for (int row = 0; row < 3; ++row)
    {
        for (int column = 0; column < 3; ++column)
        {
            // Leaves out parts without area, such as the middle column when the ends use up the
            // width. The corners go in as top left, bottom left, top right, bottom right.
            if (x[column + 1] != x[column] && y[row + 1] != y[row])
                quads[count++] = {vertex(column, row + 1), vertex(column, row), vertex(column + 1, row + 1),
                                  vertex(column + 1, row)};
        }
    }
    renderer->addKeptQuads(this, {texture, getShaderProgram(), m_blend}, quads, count);
}
