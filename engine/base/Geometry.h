/*
 * Small value types for places, sizes, colours, transforms and blending, copied freely and owning
 * nothing. Nearly all is constexpr and defined here; what needs the maths library or reads text is
 * in the source file. An Affine carries points and rectangles from one coordinate system to
 * another, and its product chains two such steps.
 */
#pragma once

#include <cstdint>

// A place or an offset; the operators treat both alike.
struct Point
{
    float x = 0;
    float y = 0;

    constexpr Point() = default;
    constexpr Point(float px, float py) : x(px), y(py) {}

    constexpr Point operator+(const Point& o) const { return {x + o.x, y + o.y}; }
    constexpr Point operator-(const Point& o) const { return {x - o.x, y - o.y}; }
    constexpr Point operator-() const { return {-x, -y}; }
    constexpr Point operator*(float f) const { return {x * f, y * f}; }
    // Does not test for 0; normalized() checks the length before it divides.
    constexpr Point operator/(float f) const { return {x / f, y / f}; }
    Point& operator+=(const Point& o) { return *this = *this + o; }
    Point& operator-=(const Point& o) { return *this = *this - o; }
    // Compares exactly, without a tolerance, so results of different calculations may differ in
    // the last bit.
    constexpr bool operator==(const Point&) const = default;

    float length() const;
    float distance(const Point& o) const { return (*this - o).length(); }
    /** Angle from the x axis in radians, counter-clockwise. */
    float angle() const;
    /** Length 1 in the same direction; (0, 0) stays. */
    Point normalized() const;
};

struct Size
{
    float width = 0;
    float height = 0;

    constexpr Size() = default;
    constexpr Size(float w, float h) : width(w), height(h) {}

    constexpr Size operator*(float f) const { return {width * f, height * f}; }
    constexpr bool operator==(const Size&) const = default;
};

/** A rectangle contains its edges. */
struct Rect
{
    // The corner from which the size counts. With a negative size maxX or maxY lies below minX or
    // minY, and containsPoint is false for every point.
    Point origin;
    Size size;

    constexpr Rect() = default;
    constexpr Rect(float x, float y, float w, float h) : origin(x, y), size(w, h) {}
    constexpr Rect(const Point& o, const Size& s) : origin(o), size(s) {}

    constexpr float minX() const { return origin.x; }
    constexpr float minY() const { return origin.y; }
    constexpr float midX() const { return origin.x + size.width / 2; }
    constexpr float midY() const { return origin.y + size.height / 2; }
    constexpr float maxX() const { return origin.x + size.width; }
    constexpr float maxY() const { return origin.y + size.height; }
    constexpr bool containsPoint(const Point& p) const
    {
        return p.x >= minX() && p.x <= maxX() && p.y >= minY() && p.y <= maxY();
    }
    constexpr bool intersectsRect(const Rect& o) const
    {
        // Two rectangles are apart only when one ends strictly before the other begins. Those that
        // merely touch do intersect: x from 0 to 10 and x from 10 to 20 share the edge at 10.
        return !(maxX() < o.minX() || o.maxX() < minX() || maxY() < o.minY() || o.maxY() < minY());
    }
    constexpr bool operator==(const Rect&) const = default;
};

// White unless told otherwise.
struct Color3B
{
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    constexpr Color3B() = default;
    constexpr Color3B(uint8_t red, uint8_t green, uint8_t blue) : r(red), g(green), b(blue) {}
    constexpr bool operator==(const Color3B&) const = default;
};

struct Color4B
{
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;
    constexpr Color4B() = default;
    // Without an alpha the colour is opaque.
    constexpr Color4B(uint8_t red, uint8_t green, uint8_t blue, uint8_t alpha = 255)
        : r(red), g(green), b(blue), a(alpha)
    {
    }
    constexpr bool operator==(const Color4B&) const = default;
};

// Has no constructors, so it is filled in braces in the order r, g, b, a; parts left out are 1.
struct Color4F
{
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;
    constexpr bool operator==(const Color4F&) const = default;
};

/** x' = a x + c y + tx, y' = b x + d y + ty. */
struct Affine
{
    // The defaults make the identity, which leaves every point where it is.
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    constexpr Point apply(const Point& p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /** First `inner`, then this one. */
    constexpr Affine operator*(const Affine& inner) const
    {
        // The inner offset passes through the outer scale and turn before the outer offset is
        // added. With an outer scale of 2 and an inner tx of 5, the product has tx 2 * 5 + 0 = 10.
        return {a * inner.a + c * inner.b,        b * inner.a + d * inner.b,
                a * inner.c + c * inner.d,        b * inner.c + d * inner.d,
                a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    /** The smallest upright rectangle round the transformed one. */
    Rect apply(const Rect& r) const;
    /** A flat transform (scale 0) has none and gives the identity's zero point everywhere. */
    Affine inverse() const;
    constexpr bool operator==(const Affine&) const = default;
};

/** GL blend factors. */
struct BlendFunc
{
    unsigned src = 0x0302; // GL_SRC_ALPHA
    unsigned dst = 0x0303; // GL_ONE_MINUS_SRC_ALPHA
    constexpr bool operator==(const BlendFunc&) const = default;

    /** For colours that bear their alpha already. */
    static const BlendFunc premultiplied;
};
// Defined outside the struct, because a BlendFunc cannot be built while its own type is
// incomplete. The source factor 1 is GL_ONE, so the colour is not multiplied by its alpha a second
// time.
inline constexpr BlendFunc BlendFunc::premultiplied{1, 0x0303};

/** Reads "{x,y}", "{w,h}" and "{{x,y},{w,h}}"; anything else gives zeros. */
Point pointFromText(const char* text);
Size sizeFromText(const char* text);
// The inner braces are required: "{0,0,4,3}" gives an empty rectangle.
Rect rectFromText(const char* text);
