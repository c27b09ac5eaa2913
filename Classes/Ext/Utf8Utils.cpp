/*
 * Counts and cuts UTF-8 texts by characters, with the engine's Unicode functions, and writes bytes
 * as hexadecimal digits.
 */
#include "Ext/Utf8Utils.h"

#include "engine/text/Unicode.h"

#include <cstdio>
#include <cstring>

int Utf8Utils::fetch_utf_length(const char* text)
{
    return characterLength(*text);
}

int Utf8Utils::strlen(const char* text)
{
    return text ? countCharacters(text) : 0;
}

const char* Utf8Utils::utf8sub(const char* text, int start, int count)
{
    constexpr size_t longest = 8191; // bytes
    static std::string part;
    const std::string_view whole = text ? text : "";
    // Characters become a byte offset here: with start 2 in "añb" the first two characters take 3
    // bytes, so the part begins at byte 3.
    const size_t begin = firstCharacters(whole, start).size();
    part = firstBytes(firstCharacters(whole.substr(begin), count), longest);
    return part.c_str();
}

std::string Utf8Utils::byteToHexStr(const unsigned char* bytes, int count)
{
    std::string result;
    for (int i = 0; i < count; ++i)
    {
        // Exactly fits the blank, two digits and the closing zero.
        char digits[4];
        snprintf(digits, sizeof digits, " %02X", bytes[i]);
        result += digits;
    }
    return result;
}

std::string Utf8Utils::byteToHexStr(const char* text)
{
    return byteToHexStr(reinterpret_cast<const unsigned char*>(text), static_cast<int>(::strlen(text)));
}
