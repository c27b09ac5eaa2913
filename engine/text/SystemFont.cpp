/*
 * Turns characters into measured and rasterised glyphs with FreeType, using font files found in
 * the platform's folders. A SystemFont is fetched by size and stroke from a cache; it measures a
 * character when first asked for it, and makes its pixels, which also go into the glyph atlas,
 * only when it is to be drawn. Fonts of all sizes share the same opened faces, so a face's size is
 * set again before a glyph is loaded. The cached fonts and the atlas are emptied together, which
 * ends every reference handed out before.
 */
#include "engine/text/SystemFont.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace
{
// In bytes, one for each pixel of coverage; once it is exceeded, the next get() drops all fonts.
constexpr size_t maxCachedPixels = 8 * 1024 * 1024;
size_t cachedPixels = 0;

/** What stands for a wide character that no font draws. */
char32_t narrow(char32_t character)
{
    switch (character)
    {
    case 0x3000:
        return ' ';
    case 0x3001:
        return ',';
    case 0x3010:
        return '[';
    case 0x3011:
        return ']';
    case 0xffe5:
        return 0xa5; // the yen
    default:
        const bool isWideLatin = character > 0xff00 && character < 0xff5f;
        // The wide forms lie in the order of ASCII: 0xff21 - 0xff00 + 0x20 is 0x41, the letter A.
        return isWideLatin ? character - 0xff00 + 0x20 : character;
    }
}

bool canDraw(FT_Face face, char32_t character)
{
    // A desktop's font for Asian letters draws no more than these: its wide signs would stretch Latin texts.
    const bool isForLetters =
        face->family_name && face->family_name == std::string_view("Droid Sans Fallback");
    return FT_Get_Char_Index(face, character) && !(isForLetters && narrow(character) != character);
}

/** The platform's font files, the main one first. The others are opened when it lacks a character. */
class Faces
{
public:
    static Faces& shared()
    {
        static Faces faces;
        return faces;
    }

    FT_Library library() const { return m_library; }
    FT_Face main() const { return m_faces.empty() ? nullptr : m_faces.front(); }

    /** The main one when nobody has the character. */
    FT_Face faceFor(char32_t character)
    {
        // openNext() runs only when the opened faces have all been tried, and it appends one face
        // when it succeeds, so m_faces[i] exists in the body. A character that no font has makes
        // this open every file that is left.
        for (size_t i = 0; i < m_faces.size() || openNext(); ++i)
        {
            if (canDraw(m_faces[i], character))
                return m_faces[i];
        }
        return main();
    }

private:
    Faces()
    {
        FT_Init_FreeType(&m_library);
        // A telephone has hundreds of fonts; these cover the languages of the game, the main one first.
        constexpr const char* wanted[] = {"Roboto-Regular",   "DroidSans.",        "DejaVuSans.",
                                          "NotoSansCJK",      "DroidSansFallback", "NotoNaskhArabic-",
                                          "NotoSansThai-",    "NotoSansHebrew-",   "NotoSansDevanagari-",
                                          "NotoSansSymbols-", "NotoSansArmenian-", "NotoSansGeorgian-"};
        std::vector<std::string> files;
        for (const char* folder : {"/system/fonts", "/usr/share/fonts/truetype/dejavu",
                                   "/usr/share/fonts-droid-fallback/truetype"})
        {
            // With an error code, a missing folder gives an empty range instead of an exception.
            std::error_code error;
            for (const auto& entry : std::filesystem::directory_iterator(folder, error))
                files.push_back(entry.path().string());
        }
        // Folders are listed in no fixed order; sorting makes the choice among several matching
        // files repeatable.
        std::sort(files.begin(), files.end());
        // One pass for each name keeps the order of the names. The dot in "DroidSans." keeps
        // DroidSansFallback out of that pass.
        for (const char* name : wanted)
            std::copy_if(files.begin(), files.end(), std::back_inserter(m_files),
                         [&](const std::string& file) { return file.find(name) != std::string::npos; });
        if (m_files.empty())
            m_files = files;
        std::reverse(m_files.begin(), m_files.end()); // the last is opened first
        if (!openNext())
            LOG_ERROR("no font of the platform can be opened: texts in it stay empty");
    }

    bool openNext()
    {
        // A file leaves the list before it is tried, so one that fails is not tried again. Fonts
        // made of bitmaps alone are closed, because glyphs are loaded as outlines.
        while (!m_files.empty())
        {
            const std::string file = std::move(m_files.back());
            m_files.pop_back();
            FT_Face face = nullptr;
            if (FT_New_Face(m_library, file.c_str(), 0, &face))
                continue;
            if (FT_IS_SCALABLE(face))
            {
                m_faces.push_back(face);
                return true;
            }
            FT_Done_Face(face);
        }
        return false;
    }

    FT_Library m_library = nullptr;
    std::vector<FT_Face> m_faces;
    std::vector<std::string> m_files;
};

bool isInvisible(char32_t character)
{
    // Controls, the soft hyphen, zero-width and direction marks, variation selectors and the byte
    // order mark get no face and so an advance of 0. The tab is in the range too, but find() deals
    // with it earlier.
    return character < 0x20 || (character >= 0x7f && character < 0xa0) || character == 0xad ||
           (character >= 0x200b && character < 0x2010) || (character >= 0x202a && character < 0x202f) ||
           (character >= 0x2060 && character < 0x2070) || (character >= 0xfe00 && character < 0xfe10) ||
           character == 0xfeff;
}

bool setSize(FT_Face face, float size)
{
    // FreeType counts in 64ths, and at 72 dpi a point is a pixel: size 12.5 becomes 800.
    return FT_Set_Char_Size(face, 0, std::max(1L, std::lround(size * 64)), 72, 72) == 0;
}

Coverage coverageOf(FT_Glyph glyph)
{
    Coverage coverage;
    // On success the outline is replaced by a bitmap, so the caller must not use its glyph again.
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true))
        return coverage;
    const auto* shape = reinterpret_cast<FT_BitmapGlyph>(glyph);
    coverage.left = shape->left;
    coverage.top = shape->top;
    coverage.width = static_cast<int>(shape->bitmap.width);
    coverage.height = static_cast<int>(shape->bitmap.rows);
    coverage.pixels.resize(static_cast<size_t>(coverage.width) * coverage.height);
    for (int row = 0; row < coverage.height; ++row)
    {
        // A row of the bitmap may take more bytes than its width, so rows are copied one by one
        // into an array without gaps.
        const auto* from = shape->bitmap.buffer + static_cast<ptrdiff_t>(row) * shape->bitmap.pitch;
        std::copy(from, from + coverage.width,
                  coverage.pixels.begin() + static_cast<ptrdiff_t>(row) * coverage.width);
    }
    cachedPixels += coverage.pixels.size();
    coverage.cell = GlyphAtlas::shared().add(coverage.pixels.data(), coverage.width, coverage.height);
    FT_Done_Glyph(glyph);
    return coverage;
}
} // namespace

SystemFont& SystemFont::get(float size, float stroke)
{
    static std::map<std::pair<float, float>, SystemFont> fonts;
    // Checked before the lookup, so the font returned is not one that is cleared here. Glyphs hold
    // cells of the atlas, so neither may be emptied without the other.
    if (cachedPixels > maxCachedPixels || GlyphAtlas::shared().isFull())
    {
        fonts.clear();
        GlyphAtlas::shared().clear();
        cachedPixels = 0;
    }
    const std::pair key(size, stroke);
    auto found = fonts.find(key);
    if (found == fonts.end())
        found = fonts.emplace(key, SystemFont(size, stroke)).first;
    return found->second;
}

SystemFont::SystemFont(float size, float stroke) : m_size(size), m_stroke(stroke)
{
    FT_Face face = Faces::shared().main();
    if (face && setSize(face, size))
    {
        const int border = static_cast<int>(std::ceil(stroke));
        // Both metrics are in 64ths and rounded up; the descender is negative. Ascender 700,
        // descender -150 and stroke 1.5 give a border of 2, an ascent of 11 + 2 = 13 and a line
        // height of 13 + 3 + 2 = 18.
        m_ascent = static_cast<int>((face->size->metrics.ascender + 63) >> 6) + border;
        m_lineHeight = m_ascent + static_cast<int>((-face->size->metrics.descender + 63) >> 6) + border;
    }
}

const SystemFont::Glyph& SystemFont::measured(char32_t character)
{
    return find(character);
}

const SystemFont::Glyph& SystemFont::drawn(char32_t character)
{
    Glyph& glyph = find(character);
    if (!glyph.drawn)
        draw(glyph);
    return glyph;
}

SystemFont::Glyph& SystemFont::find(char32_t character)
{
    const bool isLatin = character < m_latin.size();
    if (isLatin && m_latin[character])
        return *m_latin[character];
    // The entry is made before anything can fail, so a character without a shape is looked up once
    // and keeps an advance of 0. An unordered_map does not move its elements, so m_latin may point
    // at them, and `glyph` outlasts the nested find() for the tab.
    const auto [place, isNew] = m_glyphs.try_emplace(character);
    Glyph& glyph = place->second;
    if (isLatin)
        m_latin[character] = &glyph;
    if (!isNew)
        return glyph;
    if (character == '\t')
    {
        glyph.advance = 4 * find(' ').advance;
        return glyph;
    }
    FT_Face face = isInvisible(character) ? nullptr : Faces::shared().faceFor(character);
    if (!face || !setSize(face, m_size))
        return glyph;
    glyph.index = FT_Get_Char_Index(face, character);
    // The main face may have come back only as a last resort. Then the narrow sign is tried, and
    // failing that, glyph 0, which fonts keep for missing characters.
    if (glyph.index == 0)
        glyph.index = FT_Get_Char_Index(face, narrow(character));
    if (FT_Load_Glyph(face, glyph.index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP))
        return glyph;
    const FT_Glyph_Metrics& metrics = face->glyph->metrics;
    const int border = static_cast<int>(std::ceil(m_stroke));
    glyph.face = face;
    // The advance is rounded to the nearest pixel, the extents below outwards. A bearing of -10, a
    // width of 500 and a border of 2 give left -1 - 2 = -3 and right 8 + 2 = 10.
    glyph.advance = static_cast<int>((face->glyph->advance.x + 32) >> 6);
    if (metrics.width > 0)
    {
        glyph.left = static_cast<int>(metrics.horiBearingX >> 6) - border;
        glyph.right = static_cast<int>((metrics.horiBearingX + metrics.width + 63) >> 6) + border;
        glyph.top = static_cast<int>((metrics.horiBearingY + 63) >> 6) + border;
    }
    return glyph;
}

void SystemFont::draw(Glyph& glyph)
{
    // Set first, so that a shape that cannot be made is not tried again.
    glyph.drawn = true;
    auto* face = static_cast<FT_Face>(glyph.face);
    FT_Glyph shape = nullptr;
    // Another SystemFont may have left the face in another size. The load flags must match those
    // in find(), or the shape would not fit its measures.
    if (!face || !setSize(face, m_size) ||
        FT_Load_Glyph(face, glyph.index, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) ||
        FT_Get_Glyph(face->glyph, &shape))
    {
        return;
    }
    FT_Stroker stroker = nullptr;
    if (m_stroke > 0 && FT_Stroker_New(Faces::shared().library(), &stroker) == 0)
    {
        FT_Stroker_Set(stroker, std::lround(m_stroke * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph border = shape;
        // The stroked border becomes a new glyph and `shape` stays as it was, since the fill is
        // still made from it below.
        if (FT_Glyph_StrokeBorder(&border, stroker, false, false) == 0)
            glyph.stroke = coverageOf(border);
        FT_Stroker_Done(stroker);
    }
    glyph.fill = coverageOf(shape);
}
