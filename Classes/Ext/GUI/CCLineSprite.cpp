/*
 * Lays a row of equal tiles from one point to another and makes their picture slide by moving
 * texture coordinates while the geometry stays put. `init` works out scale, tile count and
 * remainder, which `initAtlasQuad` turns into quads inside a child that is scaled and turned as a
 * whole. On each frame `update` advances the progress and hands it to `updateAtlasTexCoords`, so
 * both rely on the atlas that a successful `init` leaves behind.
 */
#include "Ext/GUI/CCLineSprite.h"

#include "engine/draw/AtlasNode.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr float leastFadingLength = 800;
constexpr float shownLength = 300; // at both ends of a line that fades

// White with all four channels scaled together, as premultiplied blending expects. The clamp lets
// callers pass shares outside 0 to 1.
Color4B shade(float share)
{
    const auto byte = static_cast<uint8_t>(std::clamp(share, 0.f, 1.f) * 255);
    return {byte, byte, byte, byte};
}
} // namespace

CCLineSprite* CCLineSprite::create(SpriteFrame* frame, const Point& start, const Point& end, float width,
                                   float speed, bool fades)
{
    auto* line = new CCLineSprite(start, end, width, speed, fades);
    line->autorelease();
    return line->init(frame) ? line : nullptr;
}

CCLineSprite::CCLineSprite(const Point& start, const Point& end, float width, float speed, bool fades)
    : m_start(start), m_end(end), m_width(width), m_speed(speed), m_fades(fades)
{
}

bool CCLineSprite::init(SpriteFrame* frame)
{
    if (!frame || !frame->getTexture())
        return false;
    m_frame = frame->getRect();
    m_frameRotated = frame->isRotated();
    m_tileWidth = m_frame.size.width / 2;
    if (m_width == lineDefault)
        m_width = m_frame.size.height;
    const float scale = m_width / m_frame.size.height;
    const Point back = m_start - m_end;
    m_length = std::hypot(back.x, back.y);
    // Tiles are counted at their scaled size, but the remainder is kept in unscaled units, as the
    // atlas scales it again. A 64 x 32 frame at width 16 has scale 0.5 and tiles of 32, shown as
    // 16: a length of 100 gives 6 tiles and a remainder of 4 / 0.5 = 8.
    m_tileCount = static_cast<unsigned>(m_length / (scale * m_tileWidth));
    m_remainder = std::fmod(m_length, scale * m_tileWidth) / scale;

    m_atlas = AtlasNode::createWithTexture(frame->getTexture(), static_cast<int>(m_tileWidth),
                                           static_cast<int>(m_frame.size.height),
                                           static_cast<int>(m_tileCount) + 1);
    if (!m_atlas)
        return false;
    // The node turns clockwise, so this points its x axis from start to end: an end straight above
    // the start gives (1 + 0.5) * 180 = 270.
    m_atlas->setRotation((1 - std::atan2(back.y, back.x) / static_cast<float>(M_PI)) * 180);
    m_atlas->setScale(scale);
    addChild(m_atlas);
    setPosition(m_start);
    initAtlasQuad();
    return true;
}

void CCLineSprite::initAtlasQuad()
{
    const float half = m_frame.size.height / 2;
    const bool fades = m_fades && m_length > leastFadingLength;
    Color4B left = shade(1);
    Color4B right = left;
    for (unsigned i = 0; i <= m_tileCount; ++i)
    {
        const bool isLast = i == m_tileCount;
        const float x = static_cast<float>(i) * m_tileWidth;
        const float end = x + (isLast ? m_remainder : m_tileWidth);
        // The last one looks as the one before it.
        if (fades && !isLast)
        {
            const float rest = m_length - shownLength;
            left = shade(x < shownLength ? 1 - x / shownLength : (x - rest) / shownLength);
            right = shade(x < shownLength ? 1 - end / shownLength
                          : x > rest      ? (end - rest) / shownLength
                                          : 0);
        }
        Quad quad;
        quad.topLeft = {x, half, 0, left, 0, 0};
        quad.bottomLeft = {x, -half, 0, left, 0, 0};
        quad.topRight = {end, half, 0, right, 0, 0};
        quad.bottomRight = {end, -half, 0, right, 0, 0};
        m_atlas->updateQuad(quad, static_cast<int>(i));
    }
    updateAtlasTexCoords(0);
}

void CCLineSprite::updateAtlasTexCoords(float progress)
{
    const auto wide = static_cast<float>(m_atlas->getTexture()->getPixelsWide());
    const auto high = static_cast<float>(m_atlas->getTexture()->getPixelsHigh());
    /** Of a place in the upright frame; a turned one lies on its right side. */
    const auto put = [&](Vertex& vertex, float x, float y)
    {
        vertex.u = (m_frame.minX() + (m_frameRotated ? m_frame.size.height - y : x)) / wide;
        vertex.v = (m_frame.minY() + (m_frameRotated ? x : y)) / high;
    };
    // The window is one tile wide and moves left through the doubled picture, so the footprints
    // move towards the end. With tiles of 32, progress 0 shows 32 to 64 and 0.25 shows 24 to 56,
    // never outside the frame.
    const float left = m_tileWidth * (1 - progress);
    for (unsigned i = 0; i <= m_tileCount; ++i)
    {
        Quad& quad = m_atlas->getQuads()[i];
        const float right = left + (i == m_tileCount ? m_remainder : m_tileWidth);
        put(quad.topLeft, left, 0);
        put(quad.bottomLeft, left, m_frame.size.height);
        put(quad.topRight, right, 0);
        put(quad.bottomRight, right, m_frame.size.height);
    }
    m_atlas->quadsChanged();
}

void CCLineSprite::changeUpdatingSpeed(float speed)
{
    // Smaller changes are dropped, so a line that stands still ignores a new speed below 0.001.
    if (std::abs(speed - m_speed) >= 0.001f)
        m_speed = speed;
}

void CCLineSprite::onEnter()
{
    Node::onEnter();
    scheduleUpdate();
}

void CCLineSprite::onExit()
{
    unscheduleUpdate();
    Node::onExit();
}

void CCLineSprite::update(float seconds)
{
    if (m_speed == lineDefault)
        return;
    m_progress += m_speed * seconds / m_tileWidth;
    // Keeps only the fraction, also for a negative speed: -0.1 becomes 0.9. The jump can't be
    // seen, as both halves of the frame look the same.
    m_progress -= std::floor(m_progress);
    updateAtlasTexCoords(m_progress);
}
