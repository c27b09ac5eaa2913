/*
 * Helpers for texts that work byte by byte and keep no state. `trim` and `toLower` change the text
 * they are given, while splitting, formatting and replacing return new ones.
 */
#include "view/utils/ui/QBStringUtil.h"

#include <cctype>
#include <cstdarg>
#include <cstdint>
#include <cstring>

void QBStringUtil::trim(std::string& text, bool left, bool right)
{
    constexpr const char* blanks = " \t\r";
    // For a text of blanks alone the search gives `npos`, and `npos + 1` is 0, so everything is
    // erased.
    if (right)
        text.erase(text.find_last_not_of(blanks) + 1);
    if (left)
        text.erase(0, text.find_first_not_of(blanks));
}

std::vector<std::string> QBStringUtil::split(const std::string& text, const std::string& delimiters,
                                             size_t max)
{
    std::vector<std::string> pieces;
    size_t start = 0;
    // With a `max` of 0 the count never matches, so there is no limit. "a,b,c" with 2 gives "a"
    // and "b,c"; "a,,b" without a limit keeps an empty piece in the middle, and an empty text
    // gives one empty piece.
    for (size_t end = text.find_first_of(delimiters); end != std::string::npos && pieces.size() + 1 != max;
         end = text.find_first_of(delimiters, start))
    {
        pieces.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    pieces.push_back(text.substr(start));
    return pieces;
}

std::string QBStringUtil::format(const char* format, ...)
{
    char buffer[10240] = "";
    va_list values;
    va_start(values, format);
    std::vsnprintf(buffer, sizeof buffer, format, values);
    va_end(values);
    return buffer;
}

bool QBStringUtil::equal(const char* one, const char* other)
{
    // When either is null the pointers themselves are compared, which match only if both are null.
    return one && other ? std::strcmp(one, other) == 0 : one == other;
}

int QBStringUtil::indexOf(const std::string& text, const std::string& part)
{
    const size_t place = text.find(part);
    return place == std::string::npos ? -1 : static_cast<int>(place);
}

std::string QBStringUtil::replace(const std::string& text, const std::string& from, const std::string& to)
{
    std::string result = text;
    // An empty part is found at any place, so the loop below would not end.
    if (from.empty())
        return result;
    // Goes on behind what was put in, so replacing "a" by "aa" ends: "aba" becomes "aabaa".
    for (size_t place = result.find(from); place != std::string::npos;
         place = result.find(from, place + to.size()))
        result.replace(place, from.size(), to);
    return result;
}

std::string QBStringUtil::replace(const std::string& text, const char* from, int fromLength, const char* to,
                                  int toLength)
{
    if (!from || !to || fromLength <= 0 || toLength <= 0)
        return text;
    // `strnlen` stops at a zero byte, so a length beyond the end of the string takes just the
    // string.
    return replace(text, std::string(from, strnlen(from, fromLength)),
                   std::string(to, strnlen(to, toLength)));
}

int QBStringUtil::calcHashKey(const std::string& text)
{
    if (text.empty())
        return 0;
    uint32_t hash = 2166136261u;
    for (const char letter : text)
        hash = (hash * 16777619u) ^ static_cast<uint8_t>(letter);
    // Mirrors what would be negative: 0xFFFFFFFF becomes 1. 0x80000000 has no positive counterpart
    // and becomes the lowest int.
    return static_cast<int>(hash > 0x80000000u ? 0u - hash : hash);
}

void QBStringUtil::toLower(std::string& text)
{
    // `tolower` is undefined for negative values, which a plain char can have; hence the cast.
    for (char& letter : text)
        letter = static_cast<char>(std::tolower(static_cast<uint8_t>(letter)));
}
