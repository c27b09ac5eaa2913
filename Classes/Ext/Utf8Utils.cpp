#include "Ext/Utf8Utils.h"

#include <cstdio>
#include <cstring>

int Utf8Utils::fetch_utf_length(const char* text)
{
    const auto lead = static_cast<unsigned char>(*text);
    if (lead < 0x80)
        return 1;
    if (lead < 0xE0)
        return 2;
    return lead < 0xF0 ? 3 : 4;
}

/** Behind the character; never behind the end of the text, where a character may be cut short. */
static const char* next(const char* text)
{
    return text + strnlen(text, Utf8Utils::fetch_utf_length(text));
}

int Utf8Utils::strlen(const char* text)
{
    int count = 0;
    for (; text && *text; text = next(text))
        ++count;
    return count;
}

const char* Utf8Utils::utf8sub(const char* text, int start, int count)
{
    static char buf[8192];
    size_t length = 0;
    if (text)
    {
        for (; start > 0 && *text; --start)
            text = next(text);
        for (const char* end = text; count > 0 && *end; --count)
        {
            end = next(end);
            if (end - text >= static_cast<ptrdiff_t>(sizeof buf))
                break;
            length = end - text;
        }
        memcpy(buf, text, length);
    }
    buf[length] = 0;
    return buf;
}

std::string Utf8Utils::byteToHexStr(const unsigned char* bytes, int count)
{
    std::string result;
    for (int i = 0; i < count; ++i)
    {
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
