/*
 * Turns UTF-8 into code points and back, and counts and cuts text without splitting a character.
 * Decoding is strict and drops what is broken, whereas counting and cutting look only at the
 * length the first byte tells and at continuation bytes, so damaged text can count more characters
 * than it decodes to.
 */
#include "engine/text/Unicode.h"

#include <algorithm>

namespace
{
/** Reads one character and moves on; false for a broken byte. */
bool readCharacter(std::string_view text, size_t& at, char32_t& character)
{
    // Moving on before the tests means that a broken byte costs just itself and the caller's loop
    // still ends.
    const auto lead = static_cast<unsigned char>(text[at++]);
    if (lead < 0x80)
    {
        character = lead;
        return true;
    }
    const int more = characterLength(text[at - 1]) - 1;
    // Bytes 0x80 to 0xc1 start no valid character, nor do those above 0xf4. As `at` is past the
    // first byte already, a sum equal to the size still fits.
    if (lead < 0xc2 || lead > 0xf4 || at + more > text.size())
        return false;
    char32_t value = lead & (0x3f >> more);
    for (int i = 0; i < more; ++i)
    {
        if (beginsCharacter(text[at + i]))
            return false;
        value = value << 6 | (text[at + i] & 0x3f);
    }
    // Rejects values written in more bytes than they need, such as e0 80 80 for 0, and surrogates.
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

void appendUtf8(std::string& text, char32_t character)
{
    const int more = character >= 0x10000 ? 3 : character >= 0x800 ? 2 : character >= 0x80 ? 1 : 0;
    constexpr char32_t leads[] = {0, 0xc0, 0xe0, 0xf0};
    // 0x20ac has two more bytes, so it gives 0xe2, 0x82 and 0xac.
    text += static_cast<char>(leads[more] | character >> (6 * more));
    for (int left = more - 1; left >= 0; --left)
        text += static_cast<char>(0x80 | (character >> (6 * left) & 0x3f));
}

int characterLength(char firstByte)
{
    const auto lead = static_cast<unsigned char>(firstByte);
    return lead < 0x80 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
}

bool beginsCharacter(char byte)
{
    return (byte & 0xc0) != 0x80;
}

/** Behind the character that starts there, or behind what a cut has left of it. */
static size_t endOfCharacter(std::string_view text, size_t start)
{
    const size_t whole = std::min(text.size(), start + characterLength(text[start]));
    size_t end = start + 1;
    while (end < whole && !beginsCharacter(text[end]))
        ++end;
    return end;
}

int countCharacters(std::string_view text)
{
    int count = 0;
    for (size_t at = 0; at < text.size(); at = endOfCharacter(text, at))
        ++count;
    return count;
}

std::string firstCharacters(std::string_view text, int count)
{
    size_t end = 0;
    for (; count > 0 && end < text.size(); --count)
        end = endOfCharacter(text, end);
    return std::string(text.substr(0, end));
}

std::string firstBytes(std::string_view text, size_t count)
{
    if (text.size() <= count)
        return std::string(text);
    constexpr size_t longest = 3; // more of them belong to no character
    size_t end = count;
    // `text[end]` is the first byte left out, so the cut is good once that begins a character: of
    // e2 82 ac, a count of 2 keeps nothing.
    while (end > 0 && count - end < longest && !beginsCharacter(text[end]))
        --end;
    return std::string(text.substr(0, end));
}

bool isBlank(char32_t character)
{
    return character == ' ' || character == '\t' || character == 0x3000;
}

bool isIdeograph(char32_t character)
{
    // 0x3000 passes both this test and `isBlank`.
    return (character >= 0x2e80 && character < 0xa000) || (character >= 0xf900 && character < 0xfb00) ||
           (character >= 0xff00 && character < 0xffa0) || (character >= 0x20000 && character < 0x30000);
}
