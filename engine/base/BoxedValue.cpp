/*
 * Turns numbers into texts and texts into numbers, so that a boxed value can answer in either
 * form. Reading first passes numberPart, then from_chars for whole numbers or readReal for the
 * others; both stop at the first character that does not belong to the number. Writing goes
 * through to_chars, which takes no notice of the device's language.
 */
#include "engine/base/BoxedValue.h"

#include "engine/base/ReadReal.h"

#include <algorithm>
#include <charconv>
#include <cstdarg>
#include <cstdio>
#include <limits>

namespace
{
/** Where the number of a text begins: after blanks and a plus sign. */
std::string_view numberPart(std::string_view text)
{
    size_t start = 0;
    // The range from '\t' to '\r' holds the five control characters that count as white space.
    // They and one plus go here because from_chars accepts neither: " +7" is read as 7.
    while (start < text.size() && (text[start] == ' ' || (text[start] >= '\t' && text[start] <= '\r')))
        ++start;
    if (start < text.size() && text[start] == '+')
        ++start;
    return text.substr(start);
}

template <class T>
std::string numberText(T value)
{
    // Room enough for the longest long long (20 characters) and the shortest exact form of a
    // double (24).
    char text[32];
    const auto [end, error] = std::to_chars(text, text + sizeof text, value);
    return error == std::errc() ? std::string(text, end) : std::string();
}
} // namespace

long long integerOf(double value)
{
    // This is 2 to the 63rd, one more than the greatest long long, hence >= above but < below:
    // -limit itself still fits. The casts outside that range would be undefined.
    constexpr double limit = 9223372036854775808.0;
    if (value >= limit)
        return std::numeric_limits<long long>::max();
    if (value < -limit)
        return std::numeric_limits<long long>::min();
    // Only NaN differs from itself; it has passed both comparisons and gives 0.
    return value == value ? static_cast<long long>(value) : 0;
}

long long integerOf(std::string_view text)
{
    text = numberPart(text);
    long long value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // On overflow from_chars leaves value at 0, so the sign decides which end of the range is
    // meant.
    if (error == std::errc::result_out_of_range)
        return text[0] == '-' ? std::numeric_limits<long long>::min() : std::numeric_limits<long long>::max();
    return value;
}

int wholeOf(std::string_view text)
{
    using Limits = std::numeric_limits<int>;
    // Clamped before the cast, which would wrap: "3000000000" gives 2147483647.
    return static_cast<int>(std::clamp<long long>(integerOf(text), Limits::min(), Limits::max()));
}

double realOf(std::string_view text)
{
    double value = 0;
    readReal(numberPart(text), value);
    return value;
}

template <class T, BoxedValue::Kind kind>
std::string BoxedNumber<T, kind>::toText() const
{
    // Must be decided at compile time, as to_chars refuses bool.
    if constexpr (std::is_same_v<T, bool>)
        return m_value ? "1" : "0";
    else
        return numberText(m_value);
}

// toText is defined only here, so each kind needs its line here and its extern line in the header,
// or it will not link.
template class BoxedNumber<int, BoxedValue::Kind::integer>;
template class BoxedNumber<bool, BoxedValue::Kind::boolean>;
template class BoxedNumber<bool, BoxedValue::Kind::flag>;
template class BoxedNumber<signed char, BoxedValue::Kind::byte>;
template class BoxedNumber<long long, BoxedValue::Kind::longInteger>;
template class BoxedNumber<float, BoxedValue::Kind::real>;
template class BoxedNumber<double, BoxedValue::Kind::doubleReal>;

BoxedText* BoxedText::create(std::string value)
{
    auto* made = new BoxedText(std::move(value));
    made->autorelease();
    return made;
}

BoxedText* BoxedText::createWithFormat(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    va_list again;
    // The first vsnprintf uses up its arguments; the second pass needs a copy taken before.
    va_copy(again, arguments);
    const int length = vsnprintf(nullptr, 0, format, arguments);
    // A failed format gives a negative length and so an empty text.
    std::string text(length > 0 ? length : 0, '\0');
    vsnprintf(text.data(), text.size() + 1, format, again);
    va_end(again);
    va_end(arguments);
    return create(std::move(text));
}

long long BoxedText::longValue() const
{
    return integerOf(m_value);
}

double BoxedText::doubleValue() const
{
    return realOf(m_value);
}

bool BoxedText::boolValue() const
{
    // Not the same as longValue() != 0: "abc" and "0.0" are true here, though both have the whole
    // number 0.
    return !m_value.empty() && m_value != "0" && m_value != "false";
}

BoxedIntArray* BoxedIntArray::create(std::vector<int> value)
{
    auto* made = new BoxedIntArray(std::move(value));
    made->autorelease();
    return made;
}

std::string BoxedIntArray::toText() const
{
    std::string text;
    for (const int number : m_value)
        text += (text.empty() ? "" : ",") + numberText(number);
    return text;
}
