/*
 * Turns dots, segments and polygons into untextured quads that pile up in `m_quads` until `clear`.
 * Round shapes become corner lists from `addArc`, which `addFan` fills; polygons are cut into
 * triangles first, so that hollows work, and may get a border of one quad per side. Everything
 * goes through `addQuad`, which marks the node as changed, and `draw` hands the list over when the
 * renderer's `repeat` says no.
 */
#include "engine/draw/DrawNode.h"

#include "engine/draw/Renderer.h"

#include <algorithm>
#include <cmath>

static Color4B bytes(const Color4F& color)
{
    const auto byte = [](float share)
    { return static_cast<uint8_t>(std::lround(std::clamp(share, 0.f, 1.f) * 255)); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

static float cross(const Point& a, const Point& b)
{
    return a.x * b.y - a.y * b.x;
}

/** Corners of an arc round the centre, counter-clockwise, in steps that look round. */
static void addArc(std::vector<Point>& corners, const Point& centre, float radius, float from, float sweep)
{
    // Steps grow with the root of the radius: a full circle of radius 100 gets 62, one of radius 1
    // gets 6. Both ends are included, hence one corner more than steps.
    const int steps = std::max(4, static_cast<int>(std::sqrt(std::fabs(radius)) * std::fabs(sweep)));
    for (int i = 0; i <= steps; ++i)
    {
        const float angle = from + sweep * static_cast<float>(i) / static_cast<float>(steps);
        corners.push_back(centre + Point(std::cos(angle), std::sin(angle)) * radius);
    }
}

DrawNode* DrawNode::create()
{
    return createWith<DrawNode>(&DrawNode::init);
}

/** The triangles a b c and c b d. */
void DrawNode::addQuad(const Point& a, const Point& b, const Point& c, const Point& d, const Color4F& color)
{
    const Color4B same = bytes(color);
    m_quads.push_back({{a.x, a.y, 0, same, 0, 0},
                       {b.x, b.y, 0, same, 0, 0},
                       {c.x, c.y, 0, same, 0, 0},
                       {d.x, d.y, 0, same, 0, 0}});
    markChanged();
}

// Each quad holds two triangles that share the first corner. Five corners give 0-1-2 with 0-2-3,
// then 0-3-4 with an empty triangle, as the index is held at the last corner. Fewer than three
// corners give nothing.
void DrawNode::addFan(const std::vector<Point>& corners, const Color4F& color)
{
    for (size_t i = 1; i + 1 < corners.size(); i += 2)
        addQuad(corners[i], corners[0], corners[i + 1], corners[std::min(i + 2, corners.size() - 1)], color);
}

void DrawNode::drawDot(const Point& centre, float radius, const Color4F& color)
{
    std::vector<Point> corners;
    addArc(corners, centre, radius, 0, static_cast<float>(2 * M_PI));
    addFan(corners, color);
}

void DrawNode::drawSegment(const Point& from, const Point& to, float radius, const Color4F& color)
{
    const float angle = (to - from).angle();
    const auto half = static_cast<float>(M_PI);
    std::vector<Point> corners;
    // The two half circles run on in one counter-clockwise outline; the straight sides arise where
    // one arc's end meets the other's start.
    addArc(corners, to, radius, angle - half / 2, half);
    addArc(corners, from, radius, angle + half / 2, half);
    addFan(corners, color);
}

void DrawNode::drawPolygon(const Point* corners, int count, const Color4F& fill, float borderWidth,
                           const Color4F& border)
{
    std::vector<Point> left(corners, corners + std::max(count, 0));
    if (left.size() < 3)
        return;
    // Twice the signed area, negative for clockwise corners. The ear test and the outward side of
    // the border both rely on counter-clockwise order.
    float area = 0;
    for (size_t i = 0; i < left.size(); ++i)
        area += cross(left[i], left[(i + 1) % left.size()]);
    if (area < 0)
        std::reverse(left.begin(), left.end());
    const std::vector<Point> outline = left;

    // Cuts off one ear after another: a corner whose triangle holds no other corner.
    size_t at = 0;
    // `tries` counts failures in a row, so the loop ends after a full round without an ear; what
    // is left then goes to `addFan`.
    for (size_t tries = 0; left.size() > 3 && tries < left.size();)
    {
        const size_t size = left.size();
        const Point& a = left[(at + size - 1) % size];
        const Point& b = left[at % size];
        const Point& c = left[(at + 1) % size];
        const auto inside = [&](const Point& p)
        {
            return p != a && p != b && p != c && cross(b - a, p - a) >= 0 && cross(c - b, p - b) >= 0 &&
                   cross(a - c, p - c) >= 0;
        };
        if (cross(b - a, c - b) < 0 || std::any_of(left.begin(), left.end(), inside))
        {
            ++at;
            ++tries;
            continue;
        }
        // Repeating `c` leaves the second triangle empty. The quad must be added before the erase,
        // since `a`, `b` and `c` refer into `left`.
        addQuad(a, b, c, c, fill);
        left.erase(left.begin() + static_cast<ptrdiff_t>(at % size));
        at %= left.size();
        tries = 0;
    }
    addFan(left, fill);

    if (borderWidth <= 0)
        return;
    // Corners are mitred, so that see-through borders don't overlap themselves.
    std::vector<Point> reach;
    for (size_t i = 0; i < outline.size(); ++i)
    {
        const Point in = (outline[i] - outline[(i + outline.size() - 1) % outline.size()]).normalized();
        const Point out = (outline[(i + 1) % outline.size()] - outline[i]).normalized();
        const Point sum = in + out;
        // For a right angle this is 1, and width 4 moves the corner by 2 along both axes. The
        // floor of 0.25 keeps sharp corners from growing long spikes.
        const float sharpness = std::max(0.25f, 1 + in.x * out.x + in.y * out.y);
        reach.push_back(Point(sum.y, -sum.x) * (borderWidth / 2 / sharpness));
    }
    for (size_t i = 0; i < outline.size(); ++i)
    {
        const size_t next = (i + 1) % outline.size();
        addQuad(outline[i] + reach[i], outline[i] - reach[i], outline[next] + reach[next],
                outline[next] - reach[next], border);
    }
}

void DrawNode::clear()
{
    m_quads.clear();
    markChanged();
}

void DrawNode::setBlendFunc(BlendFunc blend)
{
    m_blend = blend;
    markChanged();
}

void DrawNode::draw()
{
    Renderer* renderer = Renderer::shared();
    if (!renderer->repeat(this))
        renderer->addKeptQuads(this, {nullptr, getShaderProgram(), m_blend}, m_quads.data(),
                               static_cast<int>(m_quads.size()));
}
