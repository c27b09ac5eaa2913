#pragma once

#include "engine/base/Ref.h"
#include "engine/draw/Quad.h"
#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

#include <atomic>
#include <limits>
#include <vector>

class Texture;
class ValueDict;

/**
 * Fire, rain, sparkles: many small copies of one picture that fly out of the node. Described by a property
 * list; needed are "maxParticles" and "textureFileName", the rest has the defaults given here.
 *
 * A value marked * has a partner with "Variance" appended: each particle gets a random value within it.
 *
 *   maxParticles          most particles at a time
 *   textureFileName       a sprite frame's name, else a picture file
 *   duration              seconds of giving off particles; -1, the default: without end
 *   emissionRate          particles a second; by default as many as live at a time
 *   life *                seconds, 1
 *   positionVariance      "{x,y}", half the size of the area that they come from
 *   angle *               of the flight, degrees counter-clockwise from the right, 90
 *   startSize, endSize *  points, 32; the end by default as the start
 *   startSpin, endSpin *  degrees clockwise, 0; the end by default as the start
 *   startColor, endColor *  "{red,green,blue,alpha}", 0 to 1; white, and the same without alpha
 *   blend                 "add": light; "normal", the default
 *   mode                  "gravity", the default, or "radius"
 *
 *   gravity               "{x,y}", points a second, each second
 *   speed *               points a second, 0
 *   radialAcceleration *, tangentialAcceleration *  away from and round the source
 *
 *   startRadius, endRadius *  distance from the source, 0; the end by default as the start
 *   turnSpeed *           degrees a second round the source, counter-clockwise, from `angle` on
 */
class ParticleSystem : public Node, public BlendProtocol
{
public:
    enum PositionType
    {
        positionFree,    // what has left stays where it is on the screen
        positionRelative // ... where it is in the parent, and moves with that
    };
    static constexpr float endless = -1;

    /** Null, with a log line, when the file is missing or lacks a needed key. */
    static ParticleSystem* create(const std::string& file);
    static ParticleSystem* create(const ValueDict* description);
    ParticleSystem();
    ~ParticleSystem() override;
    virtual bool initWithFile(const std::string& file);
    virtual bool initWithDictionary(const ValueDict* description);

    /** Stops all systems, from any thread. */
    static void setAllPaused(bool paused) { s_allPaused = paused; }
    static bool areAllPaused() { return s_allPaused; }

    /** Whether it gives off particles. */
    virtual bool isActive() const { return m_active; }
    /** Gives off no more; what flies goes on. */
    virtual void stopSystem() { m_active = false; }
    /** Begins anew, without particles. */
    virtual void resetSystem();
    int getParticleCount() const { return static_cast<int>(m_particles.size()); }

    virtual void setTotalParticles(int most);
    int getTotalParticles() const { return m_most; }
    void setDuration(float seconds) { m_duration = seconds; }
    float getDuration() const { return m_duration; }
    void setAutoRemoveOnFinish(bool remove) { m_removeWhenFinished = remove; }
    virtual void setPositionType(PositionType type);

    // For the particles to come.
    void setPositionVariance(const Point& variance) { m_positionVariance = variance; }
    void setStartSize(float size) { m_startSize.value = size; }
    void setStartSizeVariance(float variance) { m_startSize.variance = variance; }
    void setEndSize(float size) { m_endSize.value = size; }
    void setEndSizeVariance(float variance) { m_endSize.variance = variance; }
    void setStartRadius(float radius) { m_startRadius.value = radius; }
    void setEndRadius(float radius) { m_endRadius.value = radius; }
    void setStartColor(const Color4F& color) { m_startColor = color; }
    void setEndColor(const Color4F& color) { m_endColor = color; }

    void setBlendFunc(BlendFunc blend) override { m_blend = blend; }
    BlendFunc getBlendFunc() const override { return m_blend; }
    virtual void setTexture(Texture* texture);
    Texture* getTexture() const { return m_texture; }
    /** A place in the texture, as sprite frames tell it. */
    virtual void setTextureWithRect(Texture* texture, const Rect& rect, bool rotated = false);

    void onEnter() override;
    void update(float seconds) override;
    void draw() override;

protected:
    /** Off: the subclass sets the texture itself, whatever "textureFileName" says. */
    void setLoadsTexture(bool loads) { m_loadsTexture = loads; }
    /** The particles as they are drawn, in the node's space, oldest first. */
    void layOut(std::vector<Quad>& quads) const;

private:
    struct Ranged
    {
        float value = 0;
        float variance = 0;
        float pick() const;
        void read(const ValueDict& from, const std::string& key);
    };
    struct Particle
    {
        Point source; // the node's place in the parent or on the screen when it left
        Point offset; // from there, in the node's measure
        Point velocity;
        float radialAcceleration;
        float tangentialAcceleration;
        float angle;
        float angleSpeed;
        float radius;
        float radiusSpeed;
        float size;
        float sizeSpeed;
        float spin;
        float spinSpeed;
        Color4F color;
        Color4F colorSpeed;
        float life;
    };

    Affine toSourceSpace() const;
    void loadTexture(const std::string& name);
    void emit(int count);
    void move(float seconds);

    inline static std::atomic<bool> s_allPaused = false;

    std::vector<Particle> m_particles;
    Ref<Texture> m_texture;
    Point m_corners[4]; // in the texture: top left, bottom left, top right, bottom right
    BlendFunc m_blend;
    int m_most = 0;
    float m_duration = endless;
    float m_elapsed = 0;
    float m_emissionRate = 0; // 0: by the life
    float m_due = 0;
    PositionType m_positionType = positionFree;
    bool m_loadsTexture = true;
    bool m_active = true;
    bool m_removeWhenFinished = false;
    bool m_radiusMode = false;

    Point m_positionVariance;
    Point m_gravity;
    Ranged m_life{1, 0};
    Ranged m_angle{90, 0};
    Ranged m_speed;
    Ranged m_radialAcceleration;
    Ranged m_tangentialAcceleration;
    Ranged m_startSize{32, 0};
    Ranged m_endSize{sameAsStart, 0};
    Ranged m_startSpin;
    Ranged m_endSpin{sameAsStart, 0};
    Ranged m_startRadius;
    Ranged m_endRadius{sameAsStart, 0};
    Ranged m_turnSpeed;
    Color4F m_startColor;
    Color4F m_startColorVariance{0, 0, 0, 0};
    Color4F m_endColor{1, 1, 1, 0};
    Color4F m_endColorVariance{0, 0, 0, 0};

    static constexpr float sameAsStart = std::numeric_limits<float>::quiet_NaN();
};
