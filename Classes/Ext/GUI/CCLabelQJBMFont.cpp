/*
 * Draws a text in a bitmap font and keeps the font size and the caller's scale as two separate
 * values. The node's real scale is their product divided by 30, so setting either one works it out
 * again from both. The scale getters give back the caller's part alone, which lets callers scale a
 * label without knowing its font size.
 */
#include "Ext/GUI/CCLabelQJBMFont.h"

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"

namespace
{
constexpr char defaultFont[] = "Arial_Bold.fnt";
constexpr float defaultSize = 24;
constexpr float naturalSize = 30;
} // namespace

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& text)
{
    return create(text, defaultSize);
}

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& text, float size)
{
    CCLabelQJBMFont* label = create(text, defaultFont);
    if (label)
        label->setFontSize(size);
    return label;
}

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& text, const char* fontFile)
{
    CCLabelQJBMFont* label = create(text, fontFile, -1, HorizontalAlignment::left);
    if (label)
        label->setFontSize(defaultSize);
    return label;
}

CCLabelQJBMFont* CCLabelQJBMFont::create(const std::string& text, const char* fontFile, float width,
                                         HorizontalAlignment alignment, const Point& imageOffset)
{
    // A null file becomes an empty name, since a std::string can't be made from null.
    return createWith<CCLabelQJBMFont>(&CCLabelQJBMFont::initWithString, text, fontFile ? fontFile : "",
                                       width, alignment, imageOffset);
}

bool CCLabelQJBMFont::init()
{
    return initWithString("", defaultFont, -1, HorizontalAlignment::left, {});
}

bool CCLabelQJBMFont::initWithString(const std::string& text, const std::string& fontFile, float width,
                                     HorizontalAlignment alignment, const Point& imageOffset)
{
    if (!BitmapLabel::initWithString(text, fontFile, width, alignment, imageOffset))
        return false;
    // Only records the values. The node's real scale follows with the next call that sets a size
    // or scale, which the shorter create() forms make themselves.
    m_fontSize = defaultSize;
    m_scaleX = m_scaleY = 1;
    smoothFont();
    return true;
}

void CCLabelQJBMFont::setFontSize(float size)
{
    m_fontSize = size;
    // Passes the caller's own scales back in, so they survive the change of size.
    setScale(m_scaleX, m_scaleY);
}

void CCLabelQJBMFont::setFntFile(const char* file)
{
    BitmapLabel::setFntFile(file);
    // Another font file can bring another texture, which needs the setting too.
    smoothFont();
}

/** Texts are never drawn in the font's own size. */
void CCLabelQJBMFont::smoothFont()
{
    if (Texture* texture = getTexture())
        texture->setSmooth(true);
}

void CCLabelQJBMFont::setScale(float scale)
{
    setScale(scale, scale);
}

void CCLabelQJBMFont::setScale(float x, float y)
{
    m_scaleX = x;
    m_scaleY = y;
    // Size 24 at scale 1 passes on 0.8, and size 45 at scale 2 passes on 3.
    WithRoom::setScale(m_fontSize * x / naturalSize, m_fontSize * y / naturalSize);
}

void CCLabelQJBMFont::setScaleX(float scale)
{
    m_scaleX = scale;
    WithRoom::setScaleX(m_fontSize * scale / naturalSize);
}

void CCLabelQJBMFont::setScaleY(float scale)
{
    m_scaleY = scale;
    BitmapLabel::setScaleY(m_fontSize * scale / naturalSize);
}

float CCLabelQJBMFont::getScale() const
{
    // One number can stand for both scales only while they are equal, as after setScale() with a
    // single value.
    EXPECT_THAT_OR_LOG(m_scaleX == m_scaleY, "%s: Don't know which to return!", __func__);
    return m_scaleX;
}
