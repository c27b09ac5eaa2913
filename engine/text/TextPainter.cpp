#include "engine/text/TextPainter.h"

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
};

/** NaN and what is below 0 give 0. */
float within(float value, float most)
{
    return value > 0 ? std::min(value, most) : 0;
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
        for (size_t at = 0; at < m_characters.size();)
        {
            const char32_t character = m_characters[at];
            if (character == '\n')
            {
                close(at);
                open(++at);
                continue;
            }
            const auto& glyph = m_font.measured(character);
            if (m_width > 0 && at > m_begin && !isBlank(character) &&
                m_pen + glyph.advance - m_left > m_width)
            {
                at = m_break > m_begin ? m_break : at;
                close(at);
                open(at);
                continue;
            }
            m_left = std::min(m_left, m_pen + glyph.left);
            m_right = std::max({m_right, m_pen + glyph.advance, m_pen + glyph.right});
            m_pen += glyph.advance;
            ++at;
            if (isBlank(character) || isIdeograph(character) ||
                (at < m_characters.size() && isIdeograph(m_characters[at])))
            {
                m_break = at;
            }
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

Layout layOut(const std::string& text, const TextDefinition& definition, SystemFont& font)
{
    Layout layout;
    layout.characters = charactersOfUtf8(text);
    const int boxWidth = static_cast<int>(std::ceil(within(definition.dimensions.width, maxSide)));
    const int boxHeight = static_cast<int>(std::ceil(within(definition.dimensions.height, maxSide)));
    if (!layout.characters.empty() && definition.fontSize > 0)
        layout.lines = LineBreaker(font, layout.characters, boxWidth).run();

    layout.width = boxWidth;
    for (const Line& line : layout.lines)
        layout.width = boxWidth > 0 ? boxWidth : std::max(layout.width, std::min(line.width, maxSide));
    const auto textHeight = static_cast<long long>(layout.lines.size()) * font.getLineHeight();
    const long long most = std::min(maxSide, maxPixels / std::max(layout.width, 1));
    layout.height = static_cast<int>(std::min(boxHeight > 0 ? boxHeight : textHeight, most));
    return layout;
}

void blend(TextPainter::Picture& picture, const Coverage& shape, int penX, int baseY, const Color3B& color)
{
    const int fromX = std::max(0, -(penX + shape.left));
    const int toX = std::min(shape.width, picture.width - (penX + shape.left));
    const int fromY = std::max(0, -(baseY - shape.top));
    const int toY = std::min(shape.height, picture.height - (baseY - shape.top));
    for (int y = fromY; y < toY; ++y)
    {
        const uint8_t* from = &shape.pixels[static_cast<size_t>(y) * shape.width];
        uint8_t* to =
            &picture.pixels[(static_cast<size_t>(baseY - shape.top + y) * picture.width + penX + shape.left) *
                            4];
        for (int x = fromX; x < toX; ++x)
        {
            const int over = from[x];
            uint8_t* pixel = to + static_cast<ptrdiff_t>(x) * 4;
            if (over == 0)
                continue;
            const int under = pixel[3] * (255 - over) / 255;
            const int alpha = over + under;
            pixel[0] = static_cast<uint8_t>((color.r * over + pixel[0] * under) / alpha);
            pixel[1] = static_cast<uint8_t>((color.g * over + pixel[1] * under) / alpha);
            pixel[2] = static_cast<uint8_t>((color.b * over + pixel[2] * under) / alpha);
            pixel[3] = static_cast<uint8_t>(alpha);
        }
    }
}

SystemFont& fontOf(const TextDefinition& definition)
{
    return SystemFont::get(within(definition.fontSize, maxFontSize),
                           within(definition.strokeSize, maxStroke));
}

int alignedTo(int alignment, int room)
{
    return alignment * room / 2;
}
} // namespace

Size TextPainter::measure(const std::string& text, const TextDefinition& definition)
{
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
    picture.pixels.resize(static_cast<size_t>(layout.width) * layout.height * 4);
    for (size_t i = 0; i < picture.pixels.size(); i += 4)
    {
        picture.pixels[i] = edge.r;
        picture.pixels[i + 1] = edge.g;
        picture.pixels[i + 2] = edge.b;
    }

    const int lineHeight = font.getLineHeight();
    const auto textHeight = static_cast<long long>(layout.lines.size()) * lineHeight;
    // A text higher than its box shows its beginning.
    const int room = static_cast<int>(std::max(0LL, layout.height - textHeight));
    int base = alignedTo(static_cast<int>(definition.vertical), room) + font.getAscent();
    for (const Line& line : layout.lines)
    {
        if (base - font.getAscent() >= layout.height)
            break;
        const int start =
            alignedTo(static_cast<int>(definition.horizontal), std::max(0, layout.width - line.width));
        for (const bool stroke : {true, false})
        {
            if (stroke && !stroked)
                continue;
            int pen = start - line.left;
            for (size_t i = line.begin; i < line.end && pen < layout.width; ++i)
            {
                const auto& glyph = font.drawn(layout.characters[i]);
                blend(picture, stroke ? glyph.stroke : glyph.fill, pen, base,
                      stroke ? definition.strokeColor : definition.fillColor);
                pen += glyph.advance;
            }
        }
        base += lineHeight;
    }
    return picture;
}
