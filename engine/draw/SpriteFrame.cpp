/*
 * Makes frames that tie a rectangle to a texture they hold a reference to. The shorter create
 * calls end in the longest one, which fills the fields and autoreleases the result.
 */
#include "engine/draw/SpriteFrame.h"

#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

SpriteFrame* SpriteFrame::create(const std::string& file, const Rect& rect)
{
    return createWithTexture(TextureCache::shared()->addImage(file), rect);
}

SpriteFrame* SpriteFrame::createWithTexture(Texture* texture, const Rect& rect)
{
    // Stands for an upright, untrimmed picture: no offset, and a whole as large as the rectangle.
    return createWithTexture(texture, rect, false, {}, rect.size);
}

SpriteFrame* SpriteFrame::createWithTexture(Texture* texture, const Rect& rect, bool rotated,
                                            const Point& offset, const Size& originalSize)
{
    auto* frame = new SpriteFrame();
    frame->setTexture(texture);
    frame->m_rect = rect;
    frame->m_rotated = rotated;
    frame->m_offset = offset;
    frame->m_originalSize = originalSize;
    frame->autorelease();
    return frame;
}

SpriteFrame::~SpriteFrame() = default;

void SpriteFrame::setTexture(Texture* texture)
{
    m_texture = texture;
}

RefObject* SpriteFrame::copy() const
{
    SpriteFrame* made = createWithTexture(m_texture, m_rect, m_rotated, m_offset, m_originalSize);
    // Outlasts the autorelease, so the caller owns a reference and has to release it. The texture
    // is shared, not copied.
    made->retain();
    return made;
}
