/*
 * Reads decimal numbers the same way in every language of the device. readReal takes one number at
 * the very start of a text and returns how many characters it used; readReals uses that length to
 * walk through a list.
 */
#include "engine/base/ReadReal.h"

#include "engine/base/BoxedValue.h"

#include <algorithm>
#include <cstdlib>
#include <string>

// "-12.5e3" gives the digits 125 and the exponent -1 + 3 = 2, so strtod sees "125e2" and the
// result is -12500, with 7 characters used. Without a digit it returns 0 and leaves value alone.
size_t readReal(std::string_view text, double& value)
{
    // Where the decimal point stands goes into the exponent: strtod looks for that of the device's language.
    std::string digits;
    long long exponent = 0;
    size_t end = text.starts_with('-') ? 1 : 0;
    bool isFraction = false;
    for (; end < text.size(); ++end)
    {
        if (text[end] == '.' && !isFraction)
            isFraction = true;
        else if (text[end] >= '0' && text[end] <= '9')
        {
            digits += text[end];
            exponent -= isFraction;
        }
        else
            break;
    }
    if (digits.empty())
        return 0;

    if (end < text.size() && (text[end] == 'e' || text[end] == 'E'))
    {
        const std::string_view power = text.substr(end + 1);
        const size_t sign = power.starts_with('+') || power.starts_with('-') ? 1 : 0;
        const size_t after = std::min(power.find_first_not_of("0123456789", sign), power.size());
        // An 'e' without digits is not part of the number: "12e" gives 12 and uses 2 characters.
        if (after > sign)
        {
            // Eighteen digits always fit a long long, with room for the sum; the rest are skipped
            // but still count as used.
            const long long amount = integerOf(power.substr(sign, std::min<size_t>(after - sign, 18)));
            exponent += power.starts_with('-') ? -amount : amount;
            end += 1 + after;
        }
    }
    value = strtod((digits + 'e' + std::to_string(exponent)).c_str(), nullptr);
    if (text.starts_with('-'))
        value = -value;
    return end;
}

size_t readReals(std::string_view text, std::initializer_list<float*> places)
{
    const auto skip = [&text](const char* marks)
    { text.remove_prefix(std::min(text.find_first_not_of(marks), text.size())); };
    size_t count = 0;
    for (float* place : places)
    {
        skip(" \t");
        // An opening bracket is optional before the first number, but a comma is required before
        // each later one. "(3, +4)" fills two places; the closing bracket is not looked at.
        if (!text.empty() && (count ? text[0] == ',' : text[0] == '(' || text[0] == '{'))
            text.remove_prefix(1);
        else if (count)
            break;
        skip(" \t+");
        double number = 0;
        const size_t length = readReal(text, number);
        // Places not reached keep what they held, and the count tells how many were filled.
        if (!length)
            break;
        *place = static_cast<float>(number);
        text.remove_prefix(length);
        ++count;
    }
    return count;
}
