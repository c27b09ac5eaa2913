/*
 * Copies a pattern and replaces its number places, without ever handing the pattern itself to
 * snprintf. A place that readPlace doesn't accept stays as text.
 */
#include "Ext/NumberedName.h"

namespace
{
constexpr int widest = 20;

/** "%d", "%3d" or "%03d" at this place: its end, and the number as it asks for it. */
size_t readPlace(const std::string& pattern, size_t place, int number, std::string& digits)
{
    size_t end = place + 1;
    const bool zeros = end < pattern.size() && pattern[end] == '0';
    int width = 0;
    // Stops once the width reaches 20, which keeps it from overflowing: "%25d" ends with 25 and is
    // refused, "%200d" stops at 20 before a digit that is no "d".
    for (; end < pattern.size() && pattern[end] >= '0' && pattern[end] <= '9' && width < widest; ++end)
        width = width * 10 + pattern[end] - '0';
    if (end >= pattern.size() || (pattern[end] != 'd' && pattern[end] != 'i' && pattern[end] != 'u') ||
        width > widest)
        return place;
    char text[widest + 16];
    std::snprintf(text, sizeof text, zeros ? "%0*d" : "%*d", width, number);
    digits = text;
    return end + 1;
}
} // namespace

std::string numberedName(const std::string& pattern, int number)
{
    std::string name;
    std::string digits;
    for (size_t i = 0; i < pattern.size();)
    {
        if (pattern[i] != '%')
        {
            name += pattern[i++];
            continue;
        }
        const size_t end = readPlace(pattern, i, number, digits);
        if (end > i)
        {
            name += digits;
            i = end;
            continue;
        }
        name += '%';
        // "%%" gives one sign; in "%s" the sign is kept and the "s" follows as plain text.
        i += pattern.compare(i, 2, "%%") == 0 ? 2 : 1;
    }
    return name;
}
