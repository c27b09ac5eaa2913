/*
 * Turns a text into one quad for each visible glyph and keeps the quads until something that
 * shapes them changes. Setters store their value and call layOut, which finds each line with
 * lineEnd, places its glyphs and then aligns all lines once the longest is known. Measuring and
 * placing both walk with a Pen, so they agree on kerning and advance. When layOut meets a
 * character that only the system font has, it drops the quads and a SystemLabel child takes over
 * the whole text.
 */
#include "engine/text/BitmapLabel.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/SystemFont.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>

namespace
{
using Glyph = BitmapFont::Glyph;

/** More than any screen holds. */
constexpr size_t maxDrawnGlyphs = 16384;

/** Nothing on an English keyboard counts, so that a font for numbers alone keeps its look. */
bool isInSystemFont(char32_t character, int size)
{
    // Index 0 is taken as a character that the system font lacks too.
    return character > 0x7f && SystemFont::get(static_cast<float>(size), 0).measured(character).index > 0;
}

/** Walks along a line from glyph to glyph. */
class Pen
{
public:
    explicit Pen(const BitmapFont& font) : m_font(font) {}

    /** The glyph's left edge, or its pen position for a glyph without a picture; moves on behind it. */
    float place(char32_t character, const Glyph& glyph)
    {
        // Kerning moves this glyph and all behind it. From 10, with offset 1, kerning -2, advance
        // 8 and a picture 12 wide, the glyph lands at 9, the pen at 16 and the line's end at 20,
        // as the picture is 4 wider than its advance.
        const int kerning = m_font.kerning(m_previous, character);
        const int left = m_x + glyph.xOffset + kerning;
        m_x += glyph.xAdvance + kerning;
        m_end = m_x + std::max(0, static_cast<int>(glyph.rect.size.width) - glyph.xAdvance);
        m_previous = character;
        return static_cast<float>(left);
    }
    /** Of the line, with the whole last picture. */
    float width() const { return static_cast<float>(m_end); }

private:
    const BitmapFont& m_font;
    // No character has this code, so the first glyph of a line gets no kerning unless a font lists
    // a pair for it.
    char32_t m_previous = 0xffff;
    int m_x = 0;
    int m_end = 0;
};

/** Where the line that begins there ends; `next` is where the following one begins. */
size_t lineEnd(const BitmapFont& font, const std::u32string& text, size_t begin, float width,
               bool breaksWords, size_t& next)
{
    Pen pen(font);
    // Where the current word starts; while it equals the line's beginning, there is no blank to
    // wrap at.
    size_t wordBegin = begin;
    float lineLeft = 0;
    bool first = true;
    for (size_t i = begin; i < text.size(); ++i)
    {
        if (text[i] == '\n')
        {
            // One at the very end begins no line.
            next = i + 1 < text.size() ? i + 1 : i + 2;
            return i;
        }
        const Glyph* glyph = font.glyph(text[i]);
        if (!glyph)
            continue;
        const float left = pen.place(text[i], *glyph);
        // Widths count from the first glyph's left edge, so its offset uses up none of the line.
        if (first)
            lineLeft = left;
        first = false;
        // Blanks never cause a wrap themselves; they may hang over the edge.
        if (isBlank(text[i]))
        {
            wordBegin = i + 1;
            continue;
        }
        // With a width of 100 and a first edge at 1, a glyph at 90 that is 12 wide reaches 101 and
        // wraps.
        if (width <= 0 || left + glyph->rect.size.width - lineLeft <= width)
            continue;
        // Breaking here comes before going back to the last blank. At least one character must
        // stay on the line, or the next one would begin at the same place and layOut would never
        // end.
        if (breaksWords && i > begin)
            next = i;
        else if (wordBegin > begin)
            next = wordBegin;
        else
            continue; // a word longer than the line stays whole
        // Blanks before the break are cut off, so that they don't push a centred or right-aligned
        // line aside.
        size_t end = next;
        while (end > begin && isBlank(text[end - 1]))
            --end;
        return end;
    }
    // One past the size ends the loop in layOut, which runs while the beginning is not greater
    // than the size.
    next = text.size() + 1;
    return text.size();
}
} // namespace

BitmapLabel* BitmapLabel::create()
{
    return createWith<BitmapLabel>(&BitmapLabel::init);
}

BitmapLabel* BitmapLabel::create(const std::string& text, const std::string& fontFile, float width,
                                 HorizontalAlignment alignment, const Point& imageOffset)
{
    return createWith<BitmapLabel>(&BitmapLabel::initWithString, text, fontFile, width, alignment,
                                   imageOffset);
}

BitmapLabel::BitmapLabel()
{
    setAnchorPoint({0.5f, 0.5f});
}

BitmapLabel::~BitmapLabel() = default;

bool BitmapLabel::init()
{
    return true;
}

bool BitmapLabel::initWithString(const std::string& text, const std::string& fontFile, float width,
                                 HorizontalAlignment alignment, const Point& imageOffset)
{
    // Comes first, so that a missing font file leaves the label as it was.
    if (!useFont(fontFile))
        return false;
    m_text = text;
    m_width = width;
    m_alignment = alignment;
    m_imageOffset = imageOffset;
    layOut();
    return true;
}

void BitmapLabel::setString(const std::string& text)
{
    if (m_text == text)
        return;
    m_text = text;
    layOut();
}

void BitmapLabel::setFntFile(const char* file)
{
    // A new font also resets the blend function, so a special one has to be set after this call.
    if (file && m_fontFile != file && useFont(file))
        layOut();
}

void BitmapLabel::setWidth(float width)
{
    if (m_width == width)
        return;
    m_width = width;
    layOut();
}

void BitmapLabel::setAlignment(HorizontalAlignment alignment)
{
    if (m_alignment == alignment)
        return;
    m_alignment = alignment;
    layOut();
}

void BitmapLabel::setLineBreakWithoutSpace(bool breaks)
{
    m_breaksWords = breaks;
    layOut();
}

void BitmapLabel::setBlendFunc(BlendFunc blend)
{
    m_blend = blend;
    markChanged();
}

void BitmapLabel::setScale(float scale)
{
    // The node must have the new scale before the text is wrapped, since lineScaleX reads it from
    // there.
    Node::setScale(scale);
    wrapAgain();
}

void BitmapLabel::setScale(float x, float y)
{
    Node::setScale(x, y);
    wrapAgain();
}

void BitmapLabel::setScaleX(float scale)
{
    Node::setScaleX(scale);
    wrapAgain();
}

void BitmapLabel::draw()
{
    Renderer* renderer = Renderer::shared();
    // Nothing is drawn here while a substitute has the text, because the quads are empty then.
    if (m_texture && !m_quads.empty() && !renderer->repeat(this))
        renderer->addKeptQuads(this, {m_texture, getShaderProgram(), m_blend}, m_quads.data(),
                               static_cast<int>(m_quads.size()));
}

void BitmapLabel::updateColor()
{
    // The colour is stored in every vertex, so a new one needs no new layout. The substitute has
    // no quads here and is told separately.
    const Color4B color = vertexColor();
    for (Quad& quad : m_quads)
        quad.topLeft.color = quad.bottomLeft.color = quad.topRight.color = quad.bottomRight.color = color;
    if (m_substitute)
    {
        m_substitute->updateDisplayedColor(getDisplayedColor());
        m_substitute->updateDisplayedOpacity(getDisplayedOpacity());
    }
    Colored::updateColor();
}

bool BitmapLabel::useFont(const std::string& file)
{
    // Nothing is changed until the font is loaded, so a failure keeps the old one whole. The
    // picture may still be null: the text is then measured but not drawn.
    BitmapFont* font = BitmapFont::fontWithFile(file);
    if (!font)
        return false;
    Texture* texture = font->getTexture();
    m_font = font;
    m_texture = texture;
    m_fontFile = file;
    const bool premultiplied = texture && texture->hasPremultipliedAlpha();
    m_blend = BlendFunc();
    // The picture's colours are already multiplied by their alpha; doing it again while blending
    // would darken the edges.
    if (premultiplied)
        m_blend.src = 1; // GL_ONE
    setOpacityModifyRGB(premultiplied);
    return true;
}

void BitmapLabel::wrapAgain()
{
    // Without wrapping, the layout doesn't depend on the scale.
    if (m_width > 0)
        layOut();
}

void BitmapLabel::layOut()
{
    m_quads.clear();
    markChanged();
    // The old substitute goes before the text is looked at, since the new one may be empty or fit
    // the bitmap font.
    if (m_substitute)
        removeChild(m_substitute);
    m_substitute = nullptr;
    // Without a font the text is kept but measured as empty; setFntFile lays it out later.
    const std::u32string text = m_font ? charactersOfUtf8(m_text) : std::u32string();
    if (text.empty())
    {
        setContentSize({});
        return;
    }
    const float scale = std::fabs(lineScaleX());
    // Lines are measured unscaled: a width of 200 at scale 2 wraps at 100. The sign is dropped for
    // mirrored labels, and scale 0 turns wrapping off instead of dividing by it.
    const float width = m_width > 0 && scale > 0 ? m_width / scale : 0;
    const float pixelsWide = m_texture ? static_cast<float>(m_texture->getPixelsWide()) : 1;
    const float pixelsHigh = m_texture ? static_cast<float>(m_texture->getPixelsHigh()) : 1;
    const Color4B color = vertexColor();
    struct Line
    {
        // A line without visible glyphs has the same index as the one after it, and so an empty
        // range below.
        size_t firstQuad;
        float width;
    };
    std::vector<Line> lines;
    float longest = 0;
    float lineTop = 0;
    m_quads.reserve(std::min(text.size(), maxDrawnGlyphs));
    for (size_t begin = 0, next = 0; begin <= text.size(); begin = next)
    {
        const size_t end = lineEnd(*m_font, text, begin, width, m_breaksWords, next);
        Pen pen(*m_font);
        lines.push_back({m_quads.size(), 0});
        for (size_t i = begin; i < end; ++i)
        {
            const Glyph* glyph = m_font->glyph(text[i]);
            // One such character is enough to give up the quads made so far, as the two fonts are
            // not mixed within a label.
            if (!glyph && isInSystemFont(text[i], m_font->getSize()))
            {
                writeInSystemFont(width);
                return;
            }
            if (!glyph)
            {
                m_font->reportMissing(text[i]);
                continue;
            }
            const float left = pen.place(text[i], *glyph);
            const Size& size = glyph->rect.size;
            // The pen has already moved, so blanks and glyphs beyond the limit still take up room.
            if (size.width <= 0 || size.height <= 0 || m_quads.size() >= maxDrawnGlyphs)
                continue;
            const float right = left + size.width;
            // Up is positive here, while the font's offsets count downwards. With a line height of
            // 30, the second line starts at -30; a glyph with offset 4 and height 20 spans -34 to
            // -54.
            const float top = lineTop - static_cast<float>(glyph->yOffset);
            const float bottom = top - size.height;
            const Point from = glyph->rect.origin + m_imageOffset;
            const float u0 = from.x / pixelsWide;
            const float v0 = from.y / pixelsHigh;
            const float u1 = (from.x + size.width) / pixelsWide;
            const float v1 = (from.y + size.height) / pixelsHigh;
            m_quads.push_back({{left, top, 0, color, u0, v0},
                               {left, bottom, 0, color, u0, v1},
                               {right, top, 0, color, u1, v0},
                               {right, bottom, 0, color, u1, v1}});
        }
        lines.back().width = pen.width();
        longest = std::max(longest, pen.width());
        lineTop -= static_cast<float>(m_font->getLineHeight());
    }

    // Lines were laid out downwards from 0 and to the left.
    size_t quad = 0;
    for (size_t line = 0; line < lines.size(); ++line)
    {
        // Rounded down to stay on whole pixels: a line of 61 under a longest of 100 moves by 19
        // when centred and by 39 when set to the right.
        const float shift = std::floor((longest - lines[line].width) * static_cast<float>(m_alignment) / 2);
        const size_t end = line + 1 < lines.size() ? lines[line + 1].firstQuad : m_quads.size();
        for (; quad < end; ++quad)
        {
            for (Vertex* vertex : {&m_quads[quad].topLeft, &m_quads[quad].bottomLeft, &m_quads[quad].topRight,
                                   &m_quads[quad].bottomRight})
            {
                vertex->x += shift;
                // After the loop this is minus the total height, so subtracting it lifts the text
                // to stand on 0: two lines of 30 turn -34 into 26.
                vertex->y -= lineTop;
            }
        }
    }
    setContentSize({longest, -lineTop});
}

/** A box is as wide as lines may be, so only a text that has to wrap gets one. */
void BitmapLabel::writeInSystemFont(float width)
{
    m_quads.clear();
    TextDefinition definition;
    definition.fontSize = static_cast<float>(m_font->getSize());
    definition.horizontal = m_alignment;
    // The width is already divided by the scale, which the child takes over from this label.
    if (width > 0 && SystemLabel::measure(m_text, definition).width > width)
        definition.dimensions.width = width;
    m_substitute = SystemLabel::create(m_text, definition);
    // Puts the child's lower left corner on the label's own, where the quads would begin.
    m_substitute->setAnchorPoint({0, 0});
    addChild(m_substitute);
    // The new child doesn't have the label's colour and opacity yet.
    updateColor();
    setContentSize(m_substitute->getContentSize());
}
