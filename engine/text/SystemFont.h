#pragma once

#include "engine/text/GlyphAtlas.h"

#include <array>
#include <cstdint>
#include <unordered_map>
#include <vector>

/** How much of each pixel a shape covers. */
struct Coverage
{
    int left = 0; // from the pen
    int top = 0;  // above the base line
    int width = 0;
    int height = 0;
    std::vector<uint8_t> pixels;
    GlyphAtlas::Cell cell;
};

/** The platform's font in one size, with one width of stroke. Shapes are made once. */
class SystemFont
{
public:
    struct Glyph
    {
        int advance = 0;
        int left = 0; // extent of the shape, from the pen
        int right = 0;
        int top = 0; // above the base line
        void* face = nullptr;
        unsigned index = 0;
        bool drawn = false;
        Coverage fill;
        Coverage stroke;
    };

    /** Valid until the next call: a cache grown too large starts anew, with the atlas. */
    static SystemFont& get(float size, float stroke);

    const Glyph& measured(char32_t character);
    const Glyph& drawn(char32_t character);
    int getAscent() const { return m_ascent; }
    int getLineHeight() const { return m_lineHeight; }

private:
    SystemFont(float size, float stroke);
    Glyph& find(char32_t character);
    void draw(Glyph& glyph);

    std::unordered_map<char32_t, Glyph> m_glyphs;
    std::array<Glyph*, 0x180> m_latin{}; // among them, found at once
    float m_size;
    float m_stroke;
    int m_ascent = 0;
    int m_lineHeight = 0;
};
