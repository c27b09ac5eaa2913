/*
 * Reads fonts from text files in which a line is a kind followed by key=value pairs, and shares
 * loaded fonts by path. A request goes from the cache to readFile and parse, and a font enters the
 * cache only when parse accepts the whole file, so a failed path is tried again at the next
 * request. Lookups of glyphs and kerning then read the filled tables, while the picture is loaded
 * when it is first asked for.
 */
#include "engine/text/BitmapFont.h"

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"
#include "engine/files/CCFileUtils.h"

#include <charconv>
#include <string_view>

namespace
{
std::unordered_map<std::string, Ref<BitmapFont>>& cache()
{
    // Never deleted, so the fonts aren't released while static objects are destroyed at exit.
    static auto* fonts = new std::unordered_map<std::string, Ref<BitmapFont>>;
    return *fonts;
}

// Skips leading separators, takes what stands before the next one and leaves that one in the text:
// " x=5 y=7" yields "x=5" and leaves " y=7". Separators alone yield an empty part and empty the
// text.
std::string_view nextPart(std::string_view& text, std::string_view separators)
{
    const size_t begin = std::min(text.find_first_not_of(separators), text.size());
    const size_t end = std::min(text.find_first_of(separators, begin), text.size());
    const std::string_view part = text.substr(begin, end - begin);
    text.remove_prefix(end);
    return part;
}

/** The pairs of one line, which mostly stand in the order in which they are asked for. */
class Fields
{
public:
    explicit Fields(std::string_view line) : m_line(line), m_rest(line) {}

    std::string_view text(std::string_view key)
    {
        const std::string_view found = find(key);
        // An empty value, as in "page=", still has data; only a missing key has none.
        if (found.data())
            return found;
        // The key may stand before the last one found, so the search runs once more from the
        // line's beginning.
        m_rest = m_line;
        return find(key);
    }

    /** Clears `valid` when it is missing or no number. */
    int number(std::string_view key, bool& valid)
    {
        const std::string_view digits = text(key);
        int value = 0;
        const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
        // The whole value must be used up: 12px makes the line invalid, as does a number too large
        // for int.
        valid = valid && error == std::errc() && end == digits.data() + digits.size();
        return value;
    }

private:
    /** From where the last search ended; without data when there is none. */
    std::string_view find(std::string_view key)
    {
        while (!m_rest.empty())
        {
            const std::string_view pair = nextPart(m_rest, " \t\r");
            // The equals sign must follow at once, or a search for x would stop at xoffset=3.
            if (pair.size() > key.size() && pair.starts_with(key) && pair[key.size()] == '=')
                return pair.substr(key.size() + 1);
        }
        return {};
    }

    std::string_view m_line;
    std::string_view m_rest;
};
} // namespace

BitmapFont* BitmapFont::fontWithFile(const std::string& file)
{
    const auto found = cache().find(file);
    if (found != cache().end())
        return found->second;

    std::string text;
    if (!CCFileUtils::shared()->readFile(file, text))
        return nullptr;
    // The pool owns the font until the cache takes a reference, so one that fails to parse needs
    // no delete here.
    auto* const font = static_cast<BitmapFont*>((new BitmapFont)->autorelease());
    if (!font->parse(text, file))
    {
        LOG_WARN("the bitmap font \"%s\" is damaged", file.c_str());
        return nullptr;
    }
    return cache()[file] = font;
}

void BitmapFont::purgeCache()
{
    cache().clear();
}

const BitmapFont::Glyph* BitmapFont::glyph(uint32_t code) const
{
    const auto found = m_glyphs.find(code);
    return found == m_glyphs.end() ? nullptr : &found->second;
}

int BitmapFont::kerning(uint32_t first, uint32_t second) const
{
    // The key has 16 bits for each code, so a larger one could only hit the entry of another pair.
    if (m_kerning.empty() || first > 0xffff || second > 0xffff)
        return 0;
    const auto found = m_kerning.find(first << 16 | second);
    return found == m_kerning.end() ? 0 : found->second;
}

void BitmapFont::reportMissing(uint32_t code) const
{
    if (m_reported.insert(code).second)
        LOG_WARN("the bitmap font with \"%s\" lacks the character %u", m_atlasName.c_str(), code);
}

BitmapFont::~BitmapFont() = default;

Texture* BitmapFont::getTexture() const
{
    // Stays empty after a failed load, so the next call tries again.
    if (!m_texture)
        m_texture = TextureCache::shared()->addImage(m_atlasName);
    return m_texture;
}

// Stops after the first damaged line. Lines of an unknown kind are passed over, and a carriage
// return before the line break counts as a blank.
bool BitmapFont::parse(const std::string& text, const std::string& file)
{
    bool valid = true;
    for (std::string_view rest = text; valid && !rest.empty();)
    {
        std::string_view line = nextPart(rest, "\n");
        const std::string_view kind = nextPart(line, " \t\r");
        Fields fields(line);
        if (kind == "font")
        {
            m_size = fields.number("size", valid);
            m_lineHeight = fields.number("lineHeight", valid);
            m_atlasName = CCFileUtils::getPathBeside(file, std::string(fields.text("page")));
            valid = valid && m_lineHeight > 0 && !fields.text("page").empty();
        }
        else if (kind == "char")
        {
            Glyph& glyph = m_glyphs[static_cast<uint32_t>(fields.number("id", valid))];
            glyph.rect = Rect(static_cast<float>(fields.number("x", valid)),
                              static_cast<float>(fields.number("y", valid)),
                              static_cast<float>(fields.number("width", valid)),
                              static_cast<float>(fields.number("height", valid)));
            glyph.xOffset = fields.number("xoffset", valid);
            glyph.yOffset = fields.number("yoffset", valid);
            glyph.xAdvance = fields.number("xadvance", valid);
        }
        else if (kind == "kerning")
        {
            const auto first = static_cast<uint32_t>(fields.number("first", valid));
            const auto second = static_cast<uint32_t>(fields.number("second", valid));
            m_kerning[first << 16 | (second & 0xffff)] = fields.number("amount", valid);
        }
    }
    // The height is still 0 when the file has no font line at all.
    return valid && m_lineHeight > 0;
}
