/*
 * Draws part of a sprite's picture without drawing the sprite itself: draw() borrows its quad,
 * texture, program and blend function. The setters only store clamped values, so all geometry is
 * worked out anew in draw(). Shapes are computed in a square from 0 to 1, and between() maps their
 * points onto the sprite's quad, positions and texture coordinates alike. A bar becomes one quad,
 * a sector a fan of up to three.
 */
#include "engine/draw/ProgressTimer.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>

ProgressTimer* ProgressTimer::create(Sprite* sprite)
{
    return createWith<ProgressTimer>(&ProgressTimer::initWithSprite, sprite);
}

ProgressTimer::ProgressTimer()
{
    setAnchorPoint({0.5f, 0.5f});
}

ProgressTimer::~ProgressTimer() = default;

bool ProgressTimer::initWithSprite(Sprite* sprite)
{
    setSprite(sprite);
    return true;
}

void ProgressTimer::setPercentage(float percentage)
{
    m_percentage = std::clamp(percentage, 0.f, 100.f);
}

void ProgressTimer::setSprite(Sprite* sprite)
{
    m_sprite = sprite;
    if (sprite)
        setContentSize(sprite->getContentSize());
}

void ProgressTimer::setType(Type type)
{
    m_type = type;
}

void ProgressTimer::setReverseDirection(bool reverse)
{
    m_reverse = reverse;
}

void ProgressTimer::setMidpoint(const Point& midpoint)
{
    m_midpoint = {std::clamp(midpoint.x, 0.f, 1.f), std::clamp(midpoint.y, 0.f, 1.f)};
}

void ProgressTimer::setBarChangeRate(const Point& rate)
{
    m_barChangeRate = {std::clamp(rate.x, 0.f, 1.f), std::clamp(rate.y, 0.f, 1.f)};
}

void ProgressTimer::updateColor()
{
    if (!m_sprite)
        return;
    m_sprite->setColor(getDisplayedColor());
    m_sprite->setOpacity(getDisplayedOpacity());
}

/** A place in the picture, both sides running from 0 to 1. */
static Vertex between(const Quad& quad, const Point& at)
{
    // Z and colour stay those of the bottom left corner, so the whole shape has one colour.
    Vertex vertex = quad.bottomLeft;
    const auto mix = [&at](float bottomLeft, float bottomRight, float topLeft, float topRight)
    {
        const float bottom = bottomLeft + (bottomRight - bottomLeft) * at.x;
        return bottom + (topLeft + (topRight - topLeft) * at.x - bottom) * at.y;
    };
    vertex.x = mix(quad.bottomLeft.x, quad.bottomRight.x, quad.topLeft.x, quad.topRight.x);
    vertex.y = mix(quad.bottomLeft.y, quad.bottomRight.y, quad.topLeft.y, quad.topRight.y);
    vertex.u = mix(quad.bottomLeft.u, quad.bottomRight.u, quad.topLeft.u, quad.topRight.u);
    vertex.v = mix(quad.bottomLeft.v, quad.bottomRight.v, quad.topLeft.v, quad.topRight.v);
    return vertex;
}

/** The outline of a clockwise sector from the top: its start, the corners it takes in, its end. */
static int sector(const Point& centre, float share, Point (&outline)[6])
{
    const auto edge = [&centre](float angle)
    {
        // Angles run clockwise from the top, hence sine for x and cosine for y. The nearer of the
        // two edges ahead ends the ray; a direction along an axis leaves the other edge at
        // infinity.
        const Point way(std::sin(angle), std::cos(angle));
        const float right = way.x > 0 ? (1 - centre.x) / way.x : way.x < 0 ? -centre.x / way.x : INFINITY;
        const float up = way.y > 0 ? (1 - centre.y) / way.y : way.y < 0 ? -centre.y / way.y : INFINITY;
        return centre + way * std::min(right, up);
    };
    const auto whole = static_cast<float>(2 * M_PI);
    const float end = whole * share;
    int count = 0;
    outline[count++] = {centre.x, 1};
    // For a share of 0.25 round (0.5, 0.5) the end is at a quarter turn: (1, 1) at an eighth is
    // taken in, (1, 0) at three eighths is not. The outline is (0.5, 1), (1, 1), (1, 0.5). At most
    // it has start, four corners and end, the 6 places of the array.
    for (const Point& corner : {Point(1, 1), Point(1, 0), Point(0, 0), Point(0, 1)})
    {
        const Point way = corner - centre;
        float angle = std::atan2(way.x, way.y);
        if (angle < 0)
            angle += whole;
        // Seen from the right or left edge the start lies in a corner itself.
        if (way == Point(0, 1 - centre.y))
            continue;
        if (angle < end)
            outline[count++] = corner;
    }
    outline[count++] = share >= 1 ? Point(centre.x, 1) : edge(end);
    return count;
}

void ProgressTimer::draw()
{
    const float share = m_percentage / 100;
    if (!m_sprite || !m_sprite->getTexture() || share <= 0)
        return;
    Renderer* renderer = Renderer::shared();
    GLProgram* program = getShaderProgram() ? getShaderProgram() : m_sprite->getShaderProgram();
    const Renderer::Material material{m_sprite->getTexture(), program, m_sprite->getBlendFunc()};
    const Quad& whole = m_sprite->getQuad();
    if (m_type == Type::bar)
    {
        // A quarter full with rate (1, 0) gives the size (0.25, 1). From the midpoint x = 0.5 the
        // bar reaches from 0.5 * 0.75 = 0.375 to 0.625, growing to both sides; from x = 0 it
        // reaches from 0 to 0.25.
        const Point size(1 - m_barChangeRate.x * (1 - share), 1 - m_barChangeRate.y * (1 - share));
        const Point low(m_midpoint.x * (1 - size.x), m_midpoint.y * (1 - size.y));
        const Point high = low + size;
        const Quad quad{between(whole, {low.x, high.y}), between(whole, low), between(whole, high),
                        between(whole, {high.x, low.y})};
        renderer->addQuads(material, &quad, 1);
        return;
    }
    Point outline[6];
    // sector() knows one direction. For the other, the centre is mirrored here and each point
    // mirrored back in `vertex`, which restores the midpoint and turns the sweep round.
    const Point centre = m_reverse ? Point(1 - m_midpoint.x, m_midpoint.y) : m_midpoint;
    const int corners = sector(centre, share, outline);
    const auto vertex = [&](const Point& at)
    { return between(whole, m_reverse ? Point(1 - at.x, at.y) : at); };
    // Two triangles of the fan at a time make a quad.
    Quad quads[3];
    int count = 0;
    // An even number of outline points leaves one triangle over; the last point is then used
    // twice, and the quad's second triangle has no area.
    for (int i = 0; i + 1 < corners; i += 2)
        quads[count++] = {vertex(outline[i]), vertex(centre), vertex(outline[i + 1]),
                          vertex(outline[std::min(i + 2, corners - 1)])};
    renderer->addQuads(material, quads, count);
}
