#include "engine/text/Unicode.h"

namespace
{
/** Reads one character and moves on; false for a broken byte. */
bool readCharacter(std::string_view text, size_t& at, char32_t& character)
{
    const auto lead = static_cast<unsigned char>(text[at++]);
    if (lead < 0x80)
    {
        character = lead;
        return true;
    }
    const int more = lead >= 0xf0 ? 3 : lead >= 0xe0 ? 2 : 1;
    if (lead < 0xc2 || lead > 0xf4 || at + more > text.size())
        return false;
    char32_t value = lead & (0x3f >> more);
    for (int i = 0; i < more; ++i)
    {
        const auto next = static_cast<unsigned char>(text[at + i]);
        if ((next & 0xc0) != 0x80)
            return false;
        value = value << 6 | (next & 0x3f);
    }
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (value < least[more] || value > 0x10ffff || (value >= 0xd800 && value < 0xe000))
        return false;
    at += more;
    character = value;
    return true;
}
} // namespace

std::u32string charactersOfUtf8(std::string_view text)
{
    std::u32string characters;
    characters.reserve(text.size());
    char32_t character = 0;
    for (size_t at = 0; at < text.size();)
    {
        if (readCharacter(text, at, character))
            characters.push_back(character);
    }
    return characters;
}

size_t utf8Length(std::string_view text, size_t count)
{
    size_t at = 0;
    char32_t character = 0;
    while (at < text.size())
    {
        const size_t start = at;
        if (readCharacter(text, at, character) && count-- == 0)
            return start;
    }
    return at;
}

bool isBlank(char32_t character)
{
    return character == ' ' || character == '\t' || character == 0x3000;
}

bool isIdeograph(char32_t character)
{
    return (character >= 0x2e80 && character < 0xa000) || (character >= 0xf900 && character < 0xfb00) ||
           (character >= 0xff00 && character < 0xffa0) || (character >= 0x20000 && character < 0x30000);
}
