/*
 * Reads a description into ranges, then simulates and draws particles from them. Each update first
 * moves what flies and drops what has died, then gives off new particles, whose values are picked
 * at random once, at birth. A particle stores speeds of change, so later edits of the settings
 * touch only those to come, gravity excepted. It also remembers where the node stood when it left,
 * and layOut turns that into the node's present space to build quads, which draw hands to the
 * renderer.
 */
#include "engine/particle/ParticleSystem.h"

#include "engine/base/Log.h"
#include "engine/base/ReadReal.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TextureCache.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace
{
constexpr float radians = std::numbers::pi_v<float> / 180;
// The numbers OpenGL itself gives to GL_ONE and GL_SRC_ALPHA.
constexpr unsigned blendOne = 1;
constexpr unsigned blendSourceAlpha = 0x0302;

/** From -1 to 1. Quick, and no use of the game's own chances. */
float spread()
{
    // The state must not start at zero: shifts and exclusive-ors of zero stay zero, and all picks
    // would be the same. Read as a signed number and divided by 2^31, it covers both signs evenly.
    static uint32_t state = 0x9e3779b9;
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return static_cast<float>(static_cast<int32_t>(state)) / 2147483648.f;
}

void readPoint(const ValueDict* from, const char* key, Point& point)
{
    // A missing key leaves the point as it was, so the member's default stands.
    if (from->has(key))
        point = pointFromText(from->getText(key).c_str());
}

void readColor(const ValueDict* from, const char* key, Color4F& color)
{
    std::string text;
    if (from->read(key, text) && readReals(text, {&color.r, &color.g, &color.b, &color.a}) != 4)
        LOG_WARN("particles: %s is no colour: %s", key, text.c_str());
}

Color4F pickColor(const Color4F& color, const Color4F& variance)
{
    return {color.r + variance.r * spread(), color.g + variance.g * spread(), color.b + variance.b * spread(),
            color.a + variance.a * spread()};
}

uint8_t toByte(float share)
{
    // The clamp comes before the cast, as variance and steady change can carry a share past 0 or
    // 1, and a byte can't hold the result. The added half rounds: 0.5 gives 127.5, then 128.
    return static_cast<uint8_t>(std::clamp(share, 0.f, 1.f) * 255 + 0.5f);
}
} // namespace

float ParticleSystem::Ranged::pick() const
{
    // A value of 32 with a variance of 8 gives 24 to 40. Without a variance no random number is
    // used up, and a "same as start" value comes back unchanged.
    return variance == 0 ? value : value + variance * spread();
}

void ParticleSystem::Ranged::read(const ValueDict& from, const std::string& key)
{
    // The key "life" also reads "lifeVariance". What the description lacks keeps its default.
    from.read(key, value);
    from.read(key + "Variance", variance);
}

ParticleSystem* ParticleSystem::create(const std::string& file)
{
    return createWith<ParticleSystem>(&ParticleSystem::initWithFile, file);
}

ParticleSystem* ParticleSystem::create(const ValueDict* description)
{
    return createWith<ParticleSystem>(&ParticleSystem::initWithDictionary, description);
}

ParticleSystem::ParticleSystem() = default;

ParticleSystem::~ParticleSystem() = default;

bool ParticleSystem::initWithFile(const std::string& file)
{
    return initWithDictionary(ValueDict::createWithFile(file));
}

bool ParticleSystem::initWithDictionary(const ValueDict* description)
{
    if (!description)
        return false;
    // Both keys are checked before a setting is touched. The picture's name is needed even when
    // the subclass has switched loading off.
    const std::string picture = description->getText("textureFileName");
    if (picture.empty() || !description->has("maxParticles"))
    {
        LOG_WARN("particles need \"maxParticles\" and \"textureFileName\"");
        return false;
    }
    setTotalParticles(description->getInt("maxParticles"));
    description->read("duration", m_duration);
    description->read("emissionRate", m_emissionRate);
    // Any other text, or none, means gravity mode.
    m_radiusMode = description->getText("mode") == "radius";
    if (description->getText("blend") == "add")
        m_blend = {blendSourceAlpha, blendOne};

    // The names are the keys of the property list, and each also stands for its "Variance" partner
    // through Ranged::read.
    const std::pair<const char*, Ranged*> values[] = {{"life", &m_life},
                                                      {"angle", &m_angle},
                                                      {"speed", &m_speed},
                                                      {"radialAcceleration", &m_radialAcceleration},
                                                      {"tangentialAcceleration", &m_tangentialAcceleration},
                                                      {"startSize", &m_startSize},
                                                      {"endSize", &m_endSize},
                                                      {"startSpin", &m_startSpin},
                                                      {"endSpin", &m_endSpin},
                                                      {"startRadius", &m_startRadius},
                                                      {"endRadius", &m_endRadius},
                                                      {"turnSpeed", &m_turnSpeed}};
    for (const auto& [key, value] : values)
        value->read(*description, key);

    readPoint(description, "positionVariance", m_positionVariance);
    readPoint(description, "gravity", m_gravity);
    readColor(description, "startColor", m_startColor);
    // Has to stand between the two reads: it needs the start colour as described, and a described
    // end colour must still replace it. A red start alone thus fades to transparent red, not to
    // transparent white.
    m_endColor = {m_startColor.r, m_startColor.g, m_startColor.b, 0};
    readColor(description, "endColor", m_endColor);
    readColor(description, "startColorVariance", m_startColorVariance);
    readColor(description, "endColorVariance", m_endColorVariance);

    if (m_loadsTexture)
        loadTexture(picture);
    return init();
}

void ParticleSystem::loadTexture(const std::string& name)
{
    // Sprite frames come first, so a frame hides a picture file of the same name.
    if (const SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(name))
        setTextureWithRect(frame->getTexture(), frame->getRect(), frame->isRotated());
    else
        setTexture(TextureCache::shared()->addImage(name));
}

void ParticleSystem::setTexture(Texture* texture)
{
    const Size size = texture ? Size(static_cast<float>(texture->getPixelsWide()),
                                     static_cast<float>(texture->getPixelsHigh()))
                              : Size();
    setTextureWithRect(texture, Rect(Point(), size));
}

void ParticleSystem::setTextureWithRect(Texture* texture, const Rect& rect, bool rotated)
{
    m_texture = texture;
    // Without a size the divisions below would be by zero; the corners then keep their earlier
    // values.
    if (!texture || !texture->getPixelsWide() || !texture->getPixelsHigh())
        return;

    // The rectangle gives the picture's upright size, but a turned one lies in the texture with
    // its sides swapped: 20 by 10 covers 10 across and 20 down.
    const Size covered = rotated ? Size(rect.size.height, rect.size.width) : rect.size;
    const float left = rect.origin.x / static_cast<float>(texture->getPixelsWide());
    const float top = rect.origin.y / static_cast<float>(texture->getPixelsHigh());
    const float right = left + covered.width / static_cast<float>(texture->getPixelsWide());
    const float bottom = top + covered.height / static_cast<float>(texture->getPixelsHigh());
    const Point corners[] = {{left, top}, {left, bottom}, {right, top}, {right, bottom}};
    // A picture that lies turned clockwise has its top left corner at the top right.
    constexpr int upright[] = {0, 1, 2, 3};
    // Read in the order of m_corners: the picture's top left is found at the area's top right (2),
    // its bottom left at the top left (0), its top right at the bottom right (3), its bottom right
    // at the bottom left (1).
    constexpr int turned[] = {2, 0, 3, 1};
    for (int i = 0; i < 4; ++i)
        m_corners[i] = corners[(rotated ? turned : upright)[i]];
}

void ParticleSystem::setTotalParticles(int most)
{
    constexpr int mostBearable = 4096; // a downloaded description may say anything
    m_most = std::clamp(most, 0, mostBearable);
    // The list runs from oldest to youngest, so cutting its end drops the youngest.
    if (getParticleCount() > m_most)
        m_particles.resize(static_cast<size_t>(m_most));
}

void ParticleSystem::setPositionType(PositionType type)
{
    if (type == m_positionType)
        return;
    m_positionType = type;
    // Sources kept in the old space mean nothing in the new one. Those in flight are therefore
    // tied to the node's present place, as if they had just left from there, and keep their
    // offsets.
    const Affine place = toSourceSpace();
    for (Particle& particle : m_particles)
        particle.source = Point(place.tx, place.ty);
}

void ParticleSystem::resetSystem()
{
    m_particles.clear();
    m_elapsed = 0;
    // Drops the share of a particle saved up too, so that a restart begins from nothing.
    m_due = 0;
    m_active = true;
}

void ParticleSystem::onEnter()
{
    Node::onEnter();
    scheduleUpdate();
}

Affine ParticleSystem::toSourceSpace() const
{
    // Gives the node's place on the screen for free particles, and in the parent for relative
    // ones. emit, layOut and setPositionType must all use it, or sources and the present place
    // could not be compared.
    return m_positionType == positionFree ? nodeToWorldTransform() : nodeToParentTransform();
}

void ParticleSystem::update(float seconds)
{
    if (s_allPaused)
        return;
    // Moving comes first: it makes room under the maximum for new particles, and these are first
    // drawn where they were born, not a step further on.
    move(seconds);
    if (m_active)
    {
        // By default as many are born as die: at most 100 with a life of 2 seconds makes 50 a
        // second. The lower bound keeps a life of zero from dividing by zero.
        const float rate =
            m_emissionRate > 0 ? m_emissionRate : static_cast<float>(m_most) / std::max(m_life.value, 0.001f);
        // Holds the fraction between frames. At 50 a second and 1/60 second a frame, 0.83 is due
        // after the first frame and none leaves; after the second it is 1.67, so one leaves and
        // 0.67 stays. The cap keeps a long frame from asking for more than the maximum.
        m_due = std::min(m_due + rate * seconds, static_cast<float>(m_most));
        const int count = static_cast<int>(m_due);
        m_due -= static_cast<float>(count);
        // What finds no room is forgotten, not saved, so no burst follows when room appears.
        emit(std::min(count, m_most - getParticleCount()));

        m_elapsed += seconds;
        // A negative duration never ends. Stopping only ends the giving off; particles already out
        // go on moving.
        if (m_duration >= 0 && m_elapsed >= m_duration)
            stopSystem();
    }
    else if (m_particles.empty() && m_removeWhenFinished)
    {
        // Reached in a later update than the one that stopped the system, once the last particle
        // has gone. It stays the last step, as leaving the parent may end this object's life.
        removeFromParent();
    }
}

void ParticleSystem::emit(int count)
{
    if (count <= 0)
        return;
    const Affine place = toSourceSpace();
    for (int i = 0; i < count; ++i)
    {
        // Starts with all fields at zero, so the fields of the mode not in use are harmless zeros.
        // The reference holds until the next emplace_back, which may move the list.
        Particle& made = m_particles.emplace_back();
        // Must be set before the speeds below, which divide by it; the lower bound keeps them
        // finite.
        made.life = std::max(m_life.pick(), 0.001f);
        made.source = Point(place.tx, place.ty);
        made.offset = Point(m_positionVariance.x * spread(), m_positionVariance.y * spread());

        // What changes from a start to an end does so evenly over the life.
        const auto run = [&](const Ranged& from, const Ranged& to, float& value, float& speed)
        {
            value = from.pick();
            // Not-a-number marks an end that was never given: the value then stays as picked.
            // Otherwise 32 to 0 over a life of 2 seconds gives -16 a second. Comparing with ==
            // would not find the mark, as it is unequal even to itself.
            speed = std::isnan(to.value) ? 0 : (to.pick() - value) / made.life;
        };
        run(m_startSize, m_endSize, made.size, made.sizeSpeed);
        run(m_startSpin, m_endSpin, made.spin, made.spinSpeed);

        const Color4F last = pickColor(m_endColor, m_endColorVariance);
        made.color = pickColor(m_startColor, m_startColorVariance);
        made.colorSpeed = {(last.r - made.color.r) / made.life, (last.g - made.color.g) / made.life,
                           (last.b - made.color.b) / made.life, (last.a - made.color.a) / made.life};

        made.angle = m_angle.pick() * radians;
        if (m_radiusMode)
        {
            run(m_startRadius, m_endRadius, made.radius, made.radiusSpeed);
            made.angleSpeed = m_turnSpeed.pick() * radians;
            made.offset = Point(std::cos(made.angle) * made.radius, std::sin(made.angle) * made.radius);
            continue;
        }
        const float speed = m_speed.pick();
        made.velocity = Point(std::cos(made.angle) * speed, std::sin(made.angle) * speed);
        made.radialAcceleration = m_radialAcceleration.pick();
        made.tangentialAcceleration = m_tangentialAcceleration.pick();
    }
}

void ParticleSystem::move(float seconds)
{
    // Survivors are copied forward over the dead in the same pass. `kept` never overtakes the
    // particle being read, and the order from oldest to youngest stays.
    size_t kept = 0;
    for (Particle& particle : m_particles)
    {
        particle.life -= seconds;
        if (particle.life <= 0)
            continue;
        if (m_radiusMode)
        {
            // Angle and radius are the truth in this mode; the offset is worked out from them anew
            // each time, so no error gathers in it.
            particle.angle += particle.angleSpeed * seconds;
            particle.radius += particle.radiusSpeed * seconds;
            particle.offset =
                Point(std::cos(particle.angle) * particle.radius, std::sin(particle.angle) * particle.radius);
        }
        else
        {
            // `away` has length 1 and points from the source to the particle. Right at the source
            // there is no such direction, so only gravity acts there.
            const float distance = std::hypot(particle.offset.x, particle.offset.y);
            const Point away =
                distance > 0 ? Point(particle.offset.x / distance, particle.offset.y / distance) : Point();
            const float radial = particle.radialAcceleration;
            const float tangential = particle.tangentialAcceleration;
            // The tangential pull is `away` turned a quarter counter-clockwise, (-y, x). For a
            // particle to the right of its source, away is (1, 0), and a tangential value of 10
            // adds 10 a second to the upward speed.
            particle.velocity.x += (m_gravity.x + away.x * radial - away.y * tangential) * seconds;
            particle.velocity.y += (m_gravity.y + away.y * radial + away.x * tangential) * seconds;
            particle.offset.x += particle.velocity.x * seconds;
            particle.offset.y += particle.velocity.y * seconds;
        }
        // A size below zero would draw the picture turned about, so it stops at zero. Colours may
        // run out of range here; layOut clamps them.
        particle.size = std::max(0.f, particle.size + particle.sizeSpeed * seconds);
        particle.spin += particle.spinSpeed * seconds;
        particle.color.r += particle.colorSpeed.r * seconds;
        particle.color.g += particle.colorSpeed.g * seconds;
        particle.color.b += particle.colorSpeed.b * seconds;
        particle.color.a += particle.colorSpeed.a * seconds;
        m_particles[kept++] = particle;
    }
    // Cuts off the tail, whose survivors have already been copied forward.
    m_particles.resize(kept);
}

void ParticleSystem::draw()
{
    if (m_particles.empty() || !m_texture)
        return;
    // Shared by all systems and filled anew at each draw, so that its memory is reused.
    static std::vector<Quad> quads;
    layOut(quads);
    BlendFunc blend = m_blend;
    // Such colours already contain their alpha, and layOut multiplies the tint in as well. Source
    // alpha as a factor would apply it a second time, so this and layOut must change together.
    if (m_texture->hasPremultipliedAlpha() && blend.src == blendSourceAlpha)
        blend.src = blendOne;
    Renderer::shared()->addQuads({m_texture, getShaderProgram(), blend}, quads.data(),
                                 static_cast<int>(quads.size()));
}

void ParticleSystem::layOut(std::vector<Quad>& quads) const
{
    // Sources lie in another space: what matters is their way from the node's present place.
    const Affine place = toSourceSpace();
    // Leads from the space of the sources into the node's own.
    const Affine back = place.inverse();
    const bool isPremultiplied = m_texture && m_texture->hasPremultipliedAlpha();

    quads.resize(m_particles.size());
    Quad* quad = quads.data();
    for (const Particle& particle : m_particles)
    {
        Point middle = particle.offset;
        // A node that has not moved needs no transform: its place would come out as zero. If it
        // went from x 100 to 130, unturned and unscaled, an old source lies at -30; a particle
        // with offset 5 is drawn at -25, which is still 105 outside.
        if (particle.source.x != place.tx || particle.source.y != place.ty)
        {
            const Point source = back.apply(particle.source);
            middle = Point(middle.x + source.x, middle.y + source.y);
        }
        const float half = particle.size / 2;
        float across = half;
        float up = 0;
        if (particle.spin != 0)
        {
            // (across, up) is the way from the middle to the right edge. The minus makes positive
            // spin clockwise with y upwards: at 90 degrees and a half of 16 it is (0, -16), and
            // the top left corner lands at the top right.
            across = std::cos(particle.spin * radians) * half;
            up = -std::sin(particle.spin * radians) * half;
        }
        // With premultiplied alpha the colour is scaled as well: red 1 at alpha 0.5 becomes 128
        // for both.
        const float tint = isPremultiplied ? std::clamp(particle.color.a, 0.f, 1.f) : 1;
        const Color4B color{toByte(particle.color.r * tint), toByte(particle.color.g * tint),
                            toByte(particle.color.b * tint), toByte(particle.color.a)};
        // x and y are -1 or 1 and choose the corner; (-up, across) is the way from the middle to
        // the top edge. The calls below follow the order of m_corners.
        const auto corner = [&](float x, float y, const Point& at) {
            return Vertex{
                middle.x + x * across - y * up, middle.y + x * up + y * across, 0, color, at.x, at.y};
        };
        *quad++ = {corner(-1, 1, m_corners[0]), corner(-1, -1, m_corners[1]), corner(1, 1, m_corners[2]),
                   corner(1, -1, m_corners[3])};
    }
}
