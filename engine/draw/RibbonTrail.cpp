/*
 * Draws a fading ribbon behind a moving point. Setting the position only records the head; each
 * update then ages the stored joints, oldest first, drops those that have run out and adds one at
 * the head once it has gone far enough. Drawing turns the joints into a strip of quads in the
 * space of the node and hands them to the renderer.
 */
#include "engine/draw/RibbonTrail.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

#include <algorithm>

RibbonTrail* RibbonTrail::create(float fade, float minSegment, float width, const Color3B& color,
                                 const std::string& file)
{
    Texture* texture = TextureCache::shared()->addImage(file);
    return texture ? create(fade, minSegment, width, color, texture) : nullptr;
}

RibbonTrail* RibbonTrail::create(float fade, float minSegment, float width, const Color3B& color,
                                 Texture* texture)
{
    return createWith<RibbonTrail>(&RibbonTrail::initWithFade, fade, minSegment, width, color, texture);
}

RibbonTrail::~RibbonTrail() = default;

bool RibbonTrail::initWithFade(float fade, float minSegment, float width, const Color3B& color,
                               Texture* texture)
{
    // Kept above zero because `update` divides by it.
    m_fade = std::max(fade, 0.001f);
    m_minSegment = minSegment;
    m_width = width;
    setColor(color);
    setTexture(texture);
    scheduleUpdate();
    return true;
}

void RibbonTrail::setPosition(const Point& position)
{
    m_head = position;
    m_started = true;
}

void RibbonTrail::reset()
{
    // With `m_started` off, `update` adds no joint until the next `setPosition`, so no piece
    // stretches from the old place to the new one.
    m_joints.clear();
    m_started = false;
}

void RibbonTrail::setTexture(Texture* texture)
{
    m_texture = texture;
    if (texture && texture->hasPremultipliedAlpha())
    {
        m_blend = BlendFunc::premultiplied;
        setOpacityModifyRGB(true);
    }
}

void RibbonTrail::update(float seconds)
{
    // Life runs from 1 to 0 in `m_fade` seconds: with a fade of 2, a step of 0.5 takes 0.25.
    // Ageing comes before adding, so a new joint starts at full life.
    for (Joint& joint : m_joints)
        joint.life -= seconds / m_fade;
    // One joint beyond its time holds the end of the last piece that is still seen.
    while (m_joints.size() > 1 && m_joints[1].life <= 0)
        m_joints.erase(m_joints.begin());
    if (m_joints.size() == 1 && m_joints[0].life <= 0)
        m_joints.clear();
    // The floor of 0.01 keeps a resting head from adding a joint on the same spot at each update
    // when `m_minSegment` is 0.
    if (m_started &&
        (m_joints.empty() || m_joints.back().place.distance(m_head) >= std::max(m_minSegment, 0.01f)))
        m_joints.push_back({m_head, 1});
}

void RibbonTrail::draw()
{
    // A copy, so that the provisional joint at the head is never stored.
    std::vector<Joint> joints = m_joints;
    // The newest piece follows the head before it is long enough to stay.
    if (!joints.empty() && joints.back().place != m_head)
        joints.push_back({m_head, 1});
    const size_t count = joints.size();
    if (!m_texture || count < 2)
        return;

    const auto edge = [&](size_t i, float side)
    {
        // The direction runs from the joint before to the one after, or from the joint itself at
        // the ends. Neighbouring quads thus share the same edge and leave no gap at a bend.
        const Point way = joints[std::min(i + 1, count - 1)].place - joints[i ? i - 1 : 0].place;
        const Point across = way.normalized() * (m_width / 2 * side);
        const float life = std::clamp(joints[i].life, 0.f, 1.f);
        Color4B color = vertexColor();
        color.a = static_cast<uint8_t>(static_cast<float>(color.a) * life);
        // Premultiplied colours must fade along with alpha, or the tail would glow instead of
        // vanishing.
        if (isOpacityModifyRGB())
        {
            color.r = static_cast<uint8_t>(static_cast<float>(color.r) * life);
            color.g = static_cast<uint8_t>(static_cast<float>(color.g) * life);
            color.b = static_cast<uint8_t>(static_cast<float>(color.b) * life);
        }
        // `across` is turned by a quarter: heading along x with width 10, side 1 lands 5 above the
        // joint. The texture spans the whole trail, from 0 at the oldest joint to 1 at the head.
        return Vertex{joints[i].place.x - across.y,
                      joints[i].place.y + across.x,
                      0,
                      color,
                      side > 0 ? 0.f : 1.f,
                      static_cast<float>(i) / static_cast<float>(count - 1)};
    };
    std::vector<Quad> quads;
    for (size_t i = 0; i + 1 < count; ++i)
        quads.push_back({edge(i, 1), edge(i, -1), edge(i + 1, 1), edge(i + 1, -1)});
    Renderer::shared()->addQuads({m_texture, getShaderProgram(), m_blend}, quads.data(),
                                 static_cast<int>(quads.size()));
}
