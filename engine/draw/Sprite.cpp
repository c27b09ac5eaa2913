/*
 * Keeps one textured quad up to date and hands it to the renderer. Texture, rectangle, offset,
 * content size and flips are the inputs; updateQuad turns them into corner positions and texture
 * coordinates, so a setter stores its value first and lays out the quad after. Color and highlight
 * are written straight into the corners. Changes are reported with markChanged, and draw submits
 * the quad only when the renderer can't repeat the sprite.
 */
#include "engine/draw/Sprite.h"

#include "engine/base/Log.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

Sprite* Sprite::create()
{
    return createWith<Sprite>(&Sprite::init);
}

Sprite* Sprite::create(const std::string& file)
{
    return createWith<Sprite>(static_cast<bool (Sprite::*)(const std::string&)>(&Sprite::initWithFile), file);
}

Sprite* Sprite::create(const std::string& file, const Rect& rect)
{
    return createWith<Sprite>(
        static_cast<bool (Sprite::*)(const std::string&, const Rect&)>(&Sprite::initWithFile), file, rect);
}

Sprite* Sprite::createWithTexture(Texture* texture)
{
    return createWith<Sprite>(static_cast<bool (Sprite::*)(Texture*)>(&Sprite::initWithTexture), texture);
}

Sprite* Sprite::createWithTexture(Texture* texture, const Rect& rect, bool rotated)
{
    return createWith<Sprite>(
        static_cast<bool (Sprite::*)(Texture*, const Rect&, bool)>(&Sprite::initWithTexture), texture, rect,
        rotated);
}

Sprite* Sprite::createWithSpriteFrame(SpriteFrame* frame)
{
    return createWith<Sprite>(&Sprite::initWithSpriteFrame, frame);
}

Sprite* Sprite::createWithSpriteFrameName(const std::string& name)
{
    SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(name);
    if (frame)
        return createWithSpriteFrame(frame);
    LOG_WARN("there is no sprite frame %s", name.c_str());
    return nullptr;
}

Sprite::Sprite()
{
    setAnchorPoint({0.5f, 0.5f});
}

Sprite::~Sprite() = default;

// Also the way back to an empty sprite for null frames: texture, rectangle, offset and content
// size are cleared, while flips, highlight and blend function stay.
bool Sprite::init()
{
    return initWithTexture(nullptr, Rect());
}

bool Sprite::initWithTexture(Texture* texture)
{
    return initWithTexture(texture, Rect({}, texture ? texture->getContentSize() : Size()));
}

bool Sprite::initWithTexture(Texture* texture, const Rect& rect, bool rotated)
{
    setTexture(texture);
    m_offset = {};
    setTextureRect(rect, rotated, rect.size);
    return true;
}

bool Sprite::initWithSpriteFrame(SpriteFrame* frame)
{
    if (!frame)
        return init();
    if (!initWithTexture(frame->getTexture(), frame->getRect(), frame->isRotated()))
        return false;
    // The call above took the trimmed size and no offset; this puts in the frame's offset and
    // untrimmed size.
    setDisplayFrame(frame);
    return true;
}

bool Sprite::initWithFile(const std::string& file)
{
    Texture* texture = TextureCache::shared()->addImage(file);
    return texture && initWithTexture(texture);
}

bool Sprite::initWithFile(const std::string& file, const Rect& rect)
{
    Texture* texture = TextureCache::shared()->addImage(file);
    return texture && initWithTexture(texture, rect);
}

void Sprite::setTexture(Texture* texture)
{
    if (texture == m_texture)
        return;
    if (texture)
        texture->prepare();
    m_texture = texture;
    // A blend function of the sprite's own stays.
    if (texture && (m_blend == BlendFunc() || m_blend == BlendFunc::premultiplied))
    {
        m_blend = texture->hasPremultipliedAlpha() ? BlendFunc::premultiplied : BlendFunc();
        setOpacityModifyRGB(texture->hasPremultipliedAlpha());
    }
    // Texture coordinates are shares of the texture's size, so even the same rectangle needs new
    // ones.
    updateQuad();
}

void Sprite::setTextureRect(const Rect& rect)
{
    m_offset = {};
    setTextureRect(rect, false, rect.size);
}

// Leaves m_offset alone, so callers set it beforehand. The content size has to be in place before
// updateQuad, which centres the rectangle in it.
void Sprite::setTextureRect(const Rect& rect, bool rotated, const Size& untrimmedSize)
{
    m_rect = rect;
    m_rectRotated = rotated;
    setContentSize(untrimmedSize);
    updateQuad();
}

void Sprite::setDisplayFrame(SpriteFrame* frame)
{
    if (!frame)
    {
        init();
        return;
    }
    setTexture(frame->getTexture());
    m_offset = frame->getOffset();
    setTextureRect(frame->getRect(), frame->isRotated(), frame->getOriginalSize());
}

// Makes a new frame of the present state: given to setDisplayFrame later, it brings back texture,
// rectangle, turn, offset and size, but not the flips.
SpriteFrame* Sprite::displayFrame() const
{
    return SpriteFrame::createWithTexture(m_texture, m_rect, m_rectRotated, m_offset, getContentSize());
}

bool Sprite::isFrameDisplayed(SpriteFrame* frame) const
{
    return frame && frame->getTexture() == m_texture && frame->getRect() == m_rect &&
           frame->getOffset() == m_offset;
}

void Sprite::setFlipX(bool flip)
{
    if (m_flipX == flip)
        return;
    m_flipX = flip;
    updateQuad();
}

void Sprite::setFlipY(bool flip)
{
    if (m_flipY == flip)
        return;
    m_flipY = flip;
    updateQuad();
}

void Sprite::setBlendFunc(BlendFunc blend)
{
    m_blend = blend;
    // With a premultiplied texture, opacity scales the color channels only while the source factor
    // is the premultiplied one.
    if (m_texture && m_texture->hasPremultipliedAlpha())
        setOpacityModifyRGB(blend.src == BlendFunc::premultiplied.src);
    markChanged();
}

void Sprite::setHighlight(float share)
{
    m_highlight = share;
    // The corners' z carries the share to the standard vertex shader, which multiplies the color
    // by 1 + 0.6 * z: a share of 0.5 gives 1.3 times the color, 1 gives 1.6 times.
    m_quad.topLeft.z = m_quad.bottomLeft.z = m_quad.topRight.z = m_quad.bottomRight.z = share;
    markChanged();
}

void Sprite::updateColor()
{
    m_quad.topLeft.color = m_quad.bottomLeft.color = m_quad.topRight.color = m_quad.bottomRight.color =
        vertexColor();
    markChanged();
}

void Sprite::updateQuad()
{
    markChanged();
    const Size& whole = getContentSize();
    // The rectangle is centred in the whole, then moved by the offset, which a flip mirrors. A 60
    // by 40 rectangle in a 100 by 80 whole with the offset (10, -5) spans x from 30 to 90 and y
    // from 15 to 55; with flipX, x runs from 10 to 70.
    const float left = (whole.width - m_rect.size.width) / 2 + (m_flipX ? -m_offset.x : m_offset.x);
    const float bottom = (whole.height - m_rect.size.height) / 2 + (m_flipY ? -m_offset.y : m_offset.y);
    const float right = left + m_rect.size.width;
    const float top = bottom + m_rect.size.height;
    const auto put = [](Vertex& vertex, float x, float y)
    {
        vertex.x = x;
        vertex.y = y;
    };
    put(m_quad.topLeft, left, top);
    put(m_quad.bottomLeft, left, bottom);
    put(m_quad.topRight, right, top);
    put(m_quad.bottomRight, right, bottom);
    // The positions stand even without a texture; setTexture comes back here for the coordinates.
    // The width is tested because it is divided by below.
    if (!m_texture || !m_texture->getPixelsWide())
        return;

    const float wide = 1.f / static_cast<float>(m_texture->getPixelsWide());
    const float high = 1.f / static_cast<float>(m_texture->getPixelsHigh());
    const float u0 = m_rect.minX() * wide;
    const float v0 = m_rect.minY() * high;
    // Top left, bottom left, top right, bottom right of the upright picture; a turned one lies on its right
    // side.
    Point uv[4];
    if (m_rectRotated)
    {
        // The rectangle's size is that of the upright picture, so in the sheet its height runs
        // along u and its width along v: 60 by 40 takes 40 across and 60 down.
        const float u1 = (m_rect.minX() + m_rect.size.height) * wide;
        const float v1 = (m_rect.minY() + m_rect.size.width) * high;
        uv[0] = {u1, v0};
        uv[1] = {u0, v0};
        uv[2] = {u1, v1};
        uv[3] = {u0, v1};
    }
    else
    {
        const float u1 = m_rect.maxX() * wide;
        const float v1 = m_rect.maxY() * high;
        uv[0] = {u0, v0};
        uv[1] = {u0, v1};
        uv[2] = {u1, v0};
        uv[3] = {u1, v1};
    }
    Vertex* corners[] = {&m_quad.topLeft, &m_quad.bottomLeft, &m_quad.topRight, &m_quad.bottomRight};
    for (int i = 0; i < 4; ++i)
    {
        // Bit 1 of the index tells right from left and bit 0 bottom from top, so the xor swaps
        // sides: with flipX the top left corner, 0, takes the coordinates of the top right, 2.
        const Point& from = uv[i ^ (m_flipX ? 2 : 0) ^ (m_flipY ? 1 : 0)];
        corners[i]->u = from.x;
        corners[i]->v = from.y;
    }
}

/** A sprite with a rectangle but no texture shows that of the batch it is drawn in. */
bool Sprite::takeBatchTexture()
{
    if (m_rect.size == Size())
        return false;
    for (Node* node = getParent(); node; node = node->getParent())
    {
        auto* batch = dynamic_cast<SpriteBatch*>(node);
        if (batch && batch->getTexture())
        {
            // The nearest batch above that has a texture wins. The sprite then holds that texture
            // itself, so the search ends for good while it has one, and a later change of the
            // batch's texture doesn't reach it.
            setTexture(batch->getTexture());
            return true;
        }
    }
    return false;
}

void Sprite::draw()
{
    Renderer* renderer = Renderer::shared();
    if (renderer->repeat(this))
        return;
    if (!m_texture && !takeBatchTexture())
        return;
    if (m_rect.size.width != 0 && m_rect.size.height != 0)
        renderer->addKeptQuads(this, {m_texture, getShaderProgram(), m_blend}, &m_quad, 1);
}
