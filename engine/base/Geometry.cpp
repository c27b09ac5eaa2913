/*
 * Holds the longer calculations of the geometry types and the reading of points, sizes and
 * rectangles from text. The three text functions differ only in the pattern they hand to
 * readPattern, and use its numbers only when the whole text has matched.
 */
#include "engine/base/Geometry.h"

#include "engine/base/ReadReal.h"

#include <algorithm>
#include <cmath>
#include <cstring>

float Point::length() const
{
    return std::sqrt(x * x + y * y);
}

float Point::angle() const
{
    return std::atan2(y, x);
}

Point Point::normalized() const
{
    const float own = length();
    return own > 0 ? *this / own : Point();
}

Rect Affine::apply(const Rect& r) const
{
    // All four corners are needed, since a turn can make any of them the outermost. A quarter turn
    // (a 0, b 1, c -1, d 0) takes the rectangle (0, 0, 2, 1) to x from -1 to 0 and y from 0 to 2.
    const Point corners[] = {apply(r.origin), apply(Point(r.maxX(), r.minY())),
                             apply(Point(r.minX(), r.maxY())), apply(Point(r.maxX(), r.maxY()))};
    Point low = corners[0];
    Point high = corners[0];
    for (const Point& corner : corners)
    {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low, {high.x - low.x, high.y - low.y}};
}

Affine Affine::inverse() const
{
    const float determinant = a * d - b * c;
    // A NaN or infinite determinant is treated like 0, before the division can spread it.
    if (determinant == 0 || !std::isfinite(determinant))
        return {0, 0, 0, 0, 0, 0};
    const float f = 1 / determinant;
    return {d * f, -b * f, -c * f, a * f, (c * ty - d * tx) * f, (b * tx - a * ty) * f};
}

namespace
{
/** Reads numbers between braces and commas: '#' in the pattern is a number, blanks may stand anywhere. */
bool readPattern(const char* text, const char* pattern, float* numbers)
{
    if (!text)
        return false;
    const char* end = text + strlen(text);
    const auto skipBlanks = [&]
    {
        while (text != end && (*text == ' ' || *text == '\t' || *text == '\n' || *text == '\r'))
            ++text;
    };
    for (; *pattern; ++pattern)
    {
        skipBlanks();
        if (*pattern != '#')
        {
            if (text == end || *text++ != *pattern)
                return false;
            continue;
        }
        // readReal knows a minus but no plus.
        if (text != end && *text == '+')
            ++text;
        double number = 0;
        const size_t length = readReal({text, end}, number);
        *numbers = static_cast<float>(number);
        // Also refuses a number too large for a float, such as 1e50.
        if (!length || !std::isfinite(*numbers))
            return false;
        ++numbers;
        text += length;
    }
    skipBlanks();
    // Anything left over spoils the match: "{1,2}x" gives zeros.
    return text == end;
}
} // namespace

Point pointFromText(const char* text)
{
    float n[2];
    return readPattern(text, "{#,#}", n) ? Point(n[0], n[1]) : Point();
}

Size sizeFromText(const char* text)
{
    float n[2];
    return readPattern(text, "{#,#}", n) ? Size(n[0], n[1]) : Size();
}

Rect rectFromText(const char* text)
{
    float n[4];
    return readPattern(text, "{{#,#},{#,#}}", n) ? Rect(n[0], n[1], n[2], n[3]) : Rect();
}
