#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/base/RefObject.h"

#include <string>

class Texture;

/** A named place in a sheet. */
class SpriteFrame : public RefObject
{
public:
    static SpriteFrame* create(const std::string& file, const Rect& rect);
    static SpriteFrame* createWithTexture(Texture* texture, const Rect& rect);
    static SpriteFrame* createWithTexture(Texture* texture, const Rect& rect, bool rotated,
                                          const Point& offset, const Size& originalSize);
    ~SpriteFrame() override;

    Texture* getTexture() const { return m_texture; }
    void setTexture(Texture* texture);
    /** From the sheet's top left; width and height as the picture stands upright. */
    const Rect& getRect() const { return m_rect; }
    /** Lies turned 90 degrees clockwise in the sheet. */
    bool isRotated() const { return m_rotated; }
    /** Centre of the trimmed picture from the centre of the whole. */
    const Point& getOffset() const { return m_offset; }
    const Size& getOriginalSize() const { return m_originalSize; }
    RefObject* copy() const override;

private:
    Ref<Texture> m_texture;
    Rect m_rect;
    Point m_offset;
    Size m_originalSize;
    bool m_rotated = false;
};
