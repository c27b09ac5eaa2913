/*
 * Lays out a text in lines and turns the result into a size, a picture or quads for the glyph
 * atlas. layOut() decodes the text, joins letters, has LineBreaker split it and fixes width and
 * height; measure(), paint() and shape() all rest on it, so a label's size agrees with what is
 * drawn. eachGlyph() then walks the visible glyphs with their pen positions, and paint() blends
 * their coverage while shape() adds a quad for each. Every entry point fetches its font once and
 * uses it to the end, because fetching one may empty the cache.
 */
#include "engine/text/TextPainter.h"

#include "engine/text/RightToLeft.h"
#include "engine/text/SystemFont.h"
#include "engine/text/SystemLabel.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cmath>

namespace
{
// What every GL can hold as one texture, and what one text may cost.
constexpr int maxSide = 4096;
constexpr int maxPixels = 8 * 1024 * 1024;
constexpr float maxFontSize = 512;
constexpr float maxStroke = 32;

// A range of Layout::characters without its end and without the line break, in reading order;
// letters are put in drawing order only when the line is drawn.
struct Line
{
    size_t begin;
    size_t end;
    int left;  // of the leftmost shape, from the pen: 0 or less
    int width; // from there
};

struct Layout
{
    std::u32string characters;
    std::vector<Line> lines;
    int width = 0;
    int height = 0;
    int overhang = 0;         // of the first line: a capital's accent may stand above the font's ascender
    bool rightToLeft = false; // somewhere
};

/** NaN and what is below 0 give 0. */
float within(float value, float most)
{
    return value > 0 ? std::min(value, most) : 0;
}

/** In whole pixels; 0 where the text decides. */
int boxSide(float length)
{
    // Rounded up: 100.2 becomes 101. A negative length gives 0 and so counts as no box.
    return static_cast<int>(std::ceil(within(length, maxSide)));
}

int mostHeight(int width)
{
    // Width 4096 leaves 2048 rows and width 100 the full 4096. The lower bound of 1 avoids
    // dividing by 0 for an empty text.
    return std::min(maxSide, maxPixels / std::max(width, 1));
}

/** French writes a blank before these, and no line begins with one. */
bool endsPhrase(char32_t character)
{
    return std::u32string_view(U":;!?%\u00bb").find(character) != std::u32string_view::npos;
}

/** Breaks at line ends and, given a width, between words; words longer than a line break inside. */
class LineBreaker
{
public:
    LineBreaker(SystemFont& font, const std::u32string& characters, int width)
        : m_font(font), m_characters(characters), m_width(width)
    {
    }

    std::vector<Line> run()
    {
        // `at` may go back to an earlier break, after which the characters from there are measured
        // again for the new line.
        for (size_t at = 0; at < m_characters.size();)
        {
            const char32_t character = m_characters[at];
            if (character == '\n')
            {
                // The line break belongs to neither line. A text that ends with one gets an empty
                // last line: "a" and a break give the ranges 0 to 1 and 2 to 2.
                close(at);
                open(++at);
                continue;
            }
            const auto& glyph = m_font.measured(character);
            // Blanks may pass the edge, since close() drops them. The test on m_begin grants each
            // line at least one character, without which a glyph wider than the box would loop for
            // ever. With left -1, pen 92 and advance 8, the line needs 101 and breaks in a box of
            // 100.
            if (m_width > 0 && at > m_begin && !isBlank(character) &&
                m_pen + glyph.advance - m_left > m_width)
            {
                // Back to the last place between words; a word that fills the line from its start
                // is cut here instead.
                at = m_break > m_begin ? m_break : at;
                close(at);
                open(at);
                continue;
            }
            m_left = std::min(m_left, m_pen + glyph.left);
            // A slanted shape may reach beyond its advance, and a blank has an advance but no
            // shape, so both count.
            m_right = std::max({m_right, m_pen + glyph.advance, m_pen + glyph.right});
            m_pen += glyph.advance;
            ++at;
            const char32_t next = at < m_characters.size() ? m_characters[at] : 0;
            // `next` is 0 at the end of the text. In "Oui ?" the blank offers no break, so the
            // sign takes the word with it to the next line. Ideographs may be parted on either
            // side.
            if ((isBlank(character) && !endsPhrase(next)) || isIdeograph(character) || isIdeograph(next))
                m_break = at;
        }
        close(m_characters.size());
        return std::move(m_lines);
    }

private:
    void open(size_t begin)
    {
        m_begin = m_break = begin;
        m_pen = m_left = m_right = 0;
    }

    /** Inside a box, blanks at the end take no room. */
    void close(size_t end)
    {
        Line line{m_begin, end, m_left, m_right - m_left};
        if (m_width > 0)
        {
            // m_right also covers the blanks and whatever was measured beyond the break, so the
            // right edge is worked out again for what remains.
            while (line.end > line.begin && isBlank(m_characters[line.end - 1]))
                --line.end;
            int pen = 0;
            int right = 0;
            for (size_t i = line.begin; i < line.end; ++i)
            {
                const auto& glyph = m_font.measured(m_characters[i]);
                right = std::max({right, pen + glyph.advance, pen + glyph.right});
                pen += glyph.advance;
            }
            line.width = right - line.left;
        }
        m_lines.push_back(line);
    }

    SystemFont& m_font;
    const std::u32string& m_characters;
    const int m_width;
    std::vector<Line> m_lines;
    size_t m_begin = 0;
    size_t m_break = 0; // where the line may end; its beginning when nowhere
    int m_pen = 0;
    int m_left = 0;
    int m_right = 0;
};

long long textHeight(const Layout& layout, const SystemFont& font)
{
    // Widened before multiplying, as a long text's lines times their height may exceed an int.
    return static_cast<long long>(layout.lines.size()) * font.getLineHeight() + layout.overhang;
}

Layout layOut(const std::string& text, const TextDefinition& definition, SystemFont& font)
{
    Layout layout;
    layout.characters = charactersOfUtf8(text);
    layout.rightToLeft = RightToLeft::occursIn(layout.characters);
    // Joined forms have widths of their own, so this comes before the lines are broken.
    if (layout.rightToLeft)
        RightToLeft::join(layout.characters);
    const int boxWidth = boxSide(definition.dimensions.width);
    const int boxHeight = boxSide(definition.dimensions.height);
    // Without lines and without a box, the text measures 0 by 0.
    if (!layout.characters.empty() && definition.fontSize > 0)
        layout.lines = LineBreaker(font, layout.characters, boxWidth).run();

    layout.width = boxWidth;
    for (const Line& line : layout.lines)
        layout.width = boxWidth > 0 ? boxWidth : std::max(layout.width, std::min(line.width, maxSide));
    if (!layout.lines.empty())
    {
        // Only the first line has nothing above it to reach into. An accent 14 high over an ascent
        // of 12 gives 2 more rows at the top.
        for (size_t i = layout.lines.front().begin; i < layout.lines.front().end; ++i)
            layout.overhang =
                std::max(layout.overhang, font.measured(layout.characters[i]).top - font.getAscent());
    }
    // Limited after the width is known, since a wide text may have fewer rows.
    layout.height = static_cast<int>(
        std::min<long long>(boxHeight > 0 ? boxHeight : textHeight(layout, font), mostHeight(layout.width)));
    return layout;
}

/** Both from the picture's top left. */
void blend(TextPainter::Picture& picture, const Coverage& shape, int left, int top, const Color3B& color)
{
    // Only the overlap with the picture is visited: at left = -3 the shape starts with its column
    // 3, which lands in column 0.
    const int fromX = std::max(0, -left);
    const int toX = std::min(shape.width, picture.width - left);
    const int fromY = std::max(0, -top);
    const int toY = std::min(shape.height, picture.height - top);
    for (int y = fromY; y < toY; ++y)
    {
        const uint8_t* from = &shape.pixels[static_cast<size_t>(y) * shape.width];
        uint8_t* to = &picture.pixels[static_cast<size_t>(top + y) * picture.width * 4];
        for (int x = fromX; x < toX; ++x)
        {
            const int over = from[x];
            uint8_t* pixel = to + static_cast<ptrdiff_t>(left + x) * 4;
            // Leaves clear pixels in the edge colour and rules out a division by an alpha of 0
            // below.
            if (over == 0)
                continue;
            // The colours are not multiplied by alpha, so each is weighted by its share. Coverage
            // 128 over an opaque pixel gives under = 127 and alpha = 255; white over black becomes
            // 255 * 128 / 255 = 128.
            const int under = pixel[3] * (255 - over) / 255;
            const int alpha = over + under;
            pixel[0] = static_cast<uint8_t>((color.r * over + pixel[0] * under) / alpha);
            pixel[1] = static_cast<uint8_t>((color.g * over + pixel[1] * under) / alpha);
            pixel[2] = static_cast<uint8_t>((color.b * over + pixel[2] * under) / alpha);
            pixel[3] = static_cast<uint8_t>(alpha);
        }
    }
}

/** A quad for a shape, cut off at the edges of the text. */
void addQuad(TextPainter::Shapes& shapes, const Layout& layout, const GlyphAtlas::Cell& cell, int left,
             int top)
{
    const int x0 = std::max(left, 0);
    const int y0 = std::max(top, 0);
    const int x1 = std::min(left + cell.width, layout.width);
    const int y1 = std::min(top + cell.height, layout.height);
    // Returns before a run is opened, so a run holds at least one quad.
    if (x0 >= x1 || y0 >= y1)
        return;
    constexpr float pixel = 1.f / GlyphAtlas::pageSide;
    // What is cut off at the edge is skipped in the atlas as well: a cell at x = 40 with left = -3
    // is read from 43.
    const float u0 = static_cast<float>(cell.x + x0 - left) * pixel;
    const float v0 = static_cast<float>(cell.y + y0 - top) * pixel;
    const float u1 = static_cast<float>(cell.x + x1 - left) * pixel;
    const float v1 = static_cast<float>(cell.y + y1 - top) * pixel;
    const auto x = [](int value) { return static_cast<float>(value); };
    // Layout counts down from the top, the quads up from the bottom: row 0 lies at layout.height.
    const auto y = [&](int value) { return static_cast<float>(layout.height - value); };
    shapes.quads.push_back({{x(x0), y(y0), 0, {}, u0, v0},
                            {x(x0), y(y1), 0, {}, u0, v1},
                            {x(x1), y(y0), 0, {}, u1, v0},
                            {x(x1), y(y1), 0, {}, u1, v1}});
    // A new run starts whenever the texture changes, even back to an earlier one, because merging
    // them would change the drawing order.
    if (shapes.runs.empty() || shapes.runs.back().texture != cell.texture)
        shapes.runs.push_back({cell.texture, 0});
    ++shapes.runs.back().count;
}

SystemFont& fontOf(const TextDefinition& definition)
{
    // Measuring and drawing both pass through here, so they share the limits: a size of 1000 is
    // laid out and drawn as 512.
    return SystemFont::get(within(definition.fontSize, maxFontSize),
                           within(definition.strokeSize, maxStroke));
}

int alignedTo(int alignment, int room)
{
    // With room 10, alignment 0 gives 0, 1 gives 5 and 2 gives 10.
    return alignment * room / 2;
}

/** Calls with each glyph in sight and its pen position, from the top left. */
template <class Use>
void eachGlyph(const Layout& layout, const TextDefinition& definition, SystemFont& font, Use use)
{
    const int lineHeight = font.getLineHeight();
    // A text higher than its box shows its beginning.
    const int room = static_cast<int>(std::max(0LL, layout.height - textHeight(layout, font)));
    int base = alignedTo(static_cast<int>(definition.vertical), room) + layout.overhang + font.getAscent();
    for (const Line& line : layout.lines)
    {
        // This line starts below the picture, and all later ones lie lower still.
        if (base - font.getAscent() >= layout.height)
            break;
        // Taking off `left` moves a shape that sticks out back inside: left = -2 puts the pen at
        // 2. A line wider than the picture starts at its left edge.
        int pen = alignedTo(static_cast<int>(definition.horizontal), std::max(0, layout.width - line.width)) -
                  line.left;
        std::u32string_view characters(&layout.characters[line.begin], line.end - line.begin);
        // Owns the letters that the view points to, so it has to live as long as the loop below.
        std::u32string arranged;
        if (layout.rightToLeft)
            characters = arranged = RightToLeft::arranged(std::u32string(characters));
        for (size_t i = 0; i < characters.size() && pen < layout.width; ++i)
        {
            // drawn() makes the shape on first use, so glyphs past the right edge or below the
            // picture are not rasterised here.
            const SystemFont::Glyph& glyph = font.drawn(characters[i]);
            use(glyph, pen, base);
            pen += glyph.advance;
        }
        base += lineHeight;
    }
}
} // namespace

Size TextPainter::measure(const std::string& text, const TextDefinition& definition)
{
    const int width = boxSide(definition.dimensions.width);
    const int height = boxSide(definition.dimensions.height);
    // Box and limits alone decide, so neither a font nor a layout is needed. The result has to
    // match what layOut() gives for the same box.
    if (width > 0 && height > 0) // whatever lies in the box
        return {static_cast<float>(width), static_cast<float>(std::min(height, mostHeight(width)))};
    const Layout layout = layOut(text, definition, fontOf(definition));
    return {static_cast<float>(layout.width), static_cast<float>(layout.height)};
}

TextPainter::Picture TextPainter::paint(const std::string& text, const TextDefinition& definition)
{
    SystemFont& font = fontOf(definition);
    const Layout layout = layOut(text, definition, font);
    Picture picture{layout.width, layout.height, {}};
    // Clear pixels have the colour of the edge, so that filtering mixes in no other.
    const bool stroked = definition.strokeSize > 0;
    const Color3B& edge = stroked ? definition.strokeColor : definition.fillColor;
    // New bytes are 0, which makes each pixel clear; the loop then sets its colour and leaves
    // alpha alone.
    picture.pixels.resize(static_cast<size_t>(layout.width) * layout.height * 4);
    for (size_t i = 0; i < picture.pixels.size(); i += 4)
    {
        picture.pixels[i] = edge.r;
        picture.pixels[i + 1] = edge.g;
        picture.pixels[i + 2] = edge.b;
    }

    // All strokes come before all fills, or the stroke of one letter would cover the fill of its
    // neighbour.
    for (const bool stroke : {true, false})
    {
        if (stroke && !stroked)
            continue;
        const Color3B& color = stroke ? definition.strokeColor : definition.fillColor;
        eachGlyph(layout, definition, font,
                  [&](const SystemFont::Glyph& glyph, int pen, int base)
                  {
                      const Coverage& shape = stroke ? glyph.stroke : glyph.fill;
                      blend(picture, shape, pen + shape.left, base - shape.top, color);
                  });
    }
    return picture;
}

void TextPainter::shape(const std::string& text, const TextDefinition& definition, Shapes& shapes)
{
    SystemFont& font = fontOf(definition);
    const Layout layout = layOut(text, definition, font);
    shapes.quads.clear();
    shapes.runs.clear();
    shapes.strokes = 0;
    // Read after fontOf(), which may have cleared the atlas. The label compares it later to learn
    // whether its cells still hold.
    shapes.generation = GlyphAtlas::shared().getGeneration();
    shapes.tooLarge = false;
    for (const bool stroke : {true, false})
    {
        if (stroke && definition.strokeSize <= 0)
            continue;
        eachGlyph(layout, definition, font,
                  [&](const SystemFont::Glyph& glyph, int pen, int base)
                  {
                      const Coverage& shape = stroke ? glyph.stroke : glyph.fill;
                      // A cell starts a border's width left of and above its shape, hence the
                      // shift. A shape with pixels but no cell makes the label fall back to a
                      // picture, while a blank has no pixels and is just skipped.
                      if (shape.cell.texture)
                          addQuad(shapes, layout, shape.cell, pen + shape.left - GlyphAtlas::border,
                                  base - shape.top - GlyphAtlas::border);
                      else
                          shapes.tooLarge = shapes.tooLarge || !shape.pixels.empty();
                  });
        if (stroke)
            shapes.strokes = shapes.quads.size();
    }
}
