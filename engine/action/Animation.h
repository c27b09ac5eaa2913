#pragma once

#include "engine/action/Action.h"
#include "engine/base/Ref.h"

#include <string>
#include <unordered_map>
#include <vector>

class Sprite;
class SpriteFrame;
class ValueArray;

/** A picture of an animation and how long it stays, in the animation's units. */
class AnimationFrame : public RefObject
{
public:
    static AnimationFrame* create(SpriteFrame* frame, float delayUnits = 1);
    AnimationFrame(SpriteFrame* frame, float delayUnits);
    AnimationFrame(const AnimationFrame& other) : AnimationFrame(other.m_frame, other.m_delayUnits) {}
    AnimationFrame& operator=(const AnimationFrame&) = delete;
    ~AnimationFrame() override;
    AnimationFrame* copy() const override { return new AnimationFrame(*this); }

    SpriteFrame* getSpriteFrame() const { return m_frame; }
    float getDelayUnits() const { return m_delayUnits; }

private:
    Ref<SpriteFrame> m_frame;
    float m_delayUnits;
};

/** A series of pictures. */
class Animation : public RefObject
{
public:
    static Animation* create();
    /** `SpriteFrame`s of one unit each, or `AnimationFrame`s. */
    static Animation* create(const ValueArray* frames, float delayPerUnit, unsigned loops = 1);

    void addSpriteFrame(SpriteFrame* frame);
    void addFrame(AnimationFrame* frame);
    const std::vector<Ref<AnimationFrame>>& getFrames() const { return m_frames; }

    /** Seconds. */
    void setDelayPerUnit(float seconds) { m_delayPerUnit = seconds; }
    float getDelayPerUnit() const { return m_delayPerUnit; }
    float getTotalDelayUnits() const { return m_totalUnits; }
    /** Of all loops. */
    float getDuration() const { return m_totalUnits * m_delayPerUnit * static_cast<float>(m_loops); }
    void setLoops(unsigned loops) { m_loops = loops; }
    unsigned getLoops() const { return m_loops; }
    /** Whether the sprite gets its first look back at the end; otherwise it keeps the last picture. */
    void setRestoreOriginalFrame(bool restore) { m_restoreOriginalFrame = restore; }
    bool getRestoreOriginalFrame() const { return m_restoreOriginalFrame; }
    Animation* copy() const override;

private:
    std::vector<Ref<AnimationFrame>> m_frames;
    float m_delayPerUnit = 0;
    float m_totalUnits = 0;
    unsigned m_loops = 1;
    bool m_restoreOriginalFrame = false;
};

/** Plays an animation on a sprite, also on one without a picture. */
class Animate : public ActionInterval
{
public:
    /** Null for no animation. */
    static Animate* create(Animation* animation);
    explicit Animate(Animation* animation);
    Animate(const Animate& other) : Animate(other.m_animation) { setTag(other.getTag()); }
    ~Animate() override;

    Animation* getAnimation() const { return m_animation; }
    void startWithTarget(Node* target) override;
    void update(float share) override;
    void stop() override;
    Animate* copy() const override { return new Animate(*this); }
    /** The pictures backwards. */
    ActionInterval* reverse() const override;

private:
    Ref<Animation> m_animation;
    Sprite* m_sprite = nullptr;
    Ref<SpriteFrame> m_firstLook;
    std::vector<float> m_ends; // of each picture, as a share of one loop
    int m_shown = -1;
};

/** Animations by name, for the whole process. */
class AnimationCache : public RefObject
{
public:
    static AnimationCache* shared();

    void addAnimation(Animation* animation, const std::string& name);
    void removeAnimationByName(const std::string& name);
    /** Null when absent. */
    Animation* animationByName(const std::string& name) const;

private:
    AnimationCache() = default;
    std::unordered_map<std::string, Ref<Animation>> m_animations;
};
