/*
 * Writes numbers as text in two ways: the short forms share one printf-style helper whose
 * characters belong to a temporary boxed text, the comma forms build a string that the caller
 * owns.
 */
#include "Ext/CC_ITOA.h"

#include "engine/base/BoxedValue.h"

#include <cmath>

template <class... Values>
static const char* format(const char* pattern, Values... values)
{
    return BoxedText::createWithFormat(pattern, values...)->getCString();
}

const char* CC_ITOA(int number)
{
    return format("%d", number);
}

const char* CC_ITOA(long number)
{
    return format("%ld", number);
}

const char* CC_ITOA(double number)
{
    return format("%.f", number);
}

const char* CC_ITOA_1(double number)
{
    return format("%.1f", number);
}

const char* CC_ITOA_2(double number)
{
    return format("%.2f", number);
}

const char* CC_ITOA_MONEY(double number)
{
    return format("%.2f", number);
}

const char* CC_ITOA_Percent(double part)
{
    return format("%.1f%%", part * 100);
}

const char* CC_ITOA_K(long number)
{
    return CC_ITOA_K(static_cast<double>(number));
}

const char* CC_ITOA_K(double number)
{
    // The negated test also catches NaN. Adding 0.0 turns a negative zero into a plain one, so
    // -0.5 gives "0".
    if (!(number >= 1000))
        return format("%.f", std::trunc(number) + 0.0);
    const char* unit = " KMGTPE";
    // Stops at E, the last unit. 1,500,000 is divided twice and gives 1.5M.
    for (; number >= 1000 && unit[1]; ++unit)
        number /= 1000;
    return format("%.1f%c", number, *unit);
}

const char* CC_SECTOA(int seconds)
{
    constexpr int day = 24 * 60 * 60;
    const int hours = seconds / 3600;
    const int minutes = seconds / 60 % 60;
    // Exactly 86400 seconds still read 24:00:00.
    if (seconds > day)
        return format("%dd %02d:%02d:%02d", seconds / day, hours % 24, minutes, seconds % 60);
    return format("%02d:%02d:%02d", hours, minutes, seconds % 60);
}

std::string CC_CMDITOA(int number)
{
    return CC_CMDITOAL(number);
}

static std::string groupDigits(std::string digits, bool negative)
{
    // Working from the right keeps the remaining positions valid: 1234567 gets commas at 4, then
    // at 1.
    for (int at = static_cast<int>(digits.size()) - 3; at > 0; at -= 3)
        digits.insert(at, ",");
    return negative ? "-" + digits : digits;
}

std::string CC_CMDITOAL(long number)
{
    // Unsigned, because the smallest long has no positive counterpart.
    const auto size = static_cast<unsigned long>(number);
    return groupDigits(std::to_string(number < 0 ? 0 - size : size), number < 0);
}

std::string CC_CMDITOAD(double number)
{
    return groupDigits(format("%.f", std::fabs(number)), number < 0);
}
