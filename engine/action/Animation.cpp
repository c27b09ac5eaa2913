/*
 * Plays series of pictures on sprites. An `Animation` holds the frames, their delays in units and
 * the number of loops; an `Animate` runs it on one sprite, turning the delays into shares of a
 * loop at the start and choosing the picture from them in each `update`. `AnimationCache` keeps
 * animations under names, so that several actions can share one.
 */
#include "engine/action/Animation.h"

#include "engine/base/ValueArray.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"

#include <algorithm>

AnimationFrame* AnimationFrame::create(SpriteFrame* frame, float delayUnits)
{
    return autoreleased(new AnimationFrame(frame, delayUnits));
}

AnimationFrame::AnimationFrame(SpriteFrame* frame, float delayUnits)
    : m_frame(frame), m_delayUnits(delayUnits)
{
}

AnimationFrame::~AnimationFrame() = default;

Animation* Animation::create()
{
    return autoreleased(new Animation());
}

Animation* Animation::create(const ValueArray* frames, float delayPerUnit, unsigned loops)
{
    Animation* animation = create();
    animation->m_delayPerUnit = delayPerUnit;
    animation->m_loops = loops;
    if (!frames)
        return animation;
    // The array may mix finished frames with bare pictures, which get the default delay; other
    // objects are skipped.
    for (RefObject* object : *frames)
    {
        if (auto* frame = dynamic_cast<AnimationFrame*>(object))
            animation->addFrame(frame);
        else if (auto* picture = dynamic_cast<SpriteFrame*>(object))
            animation->addSpriteFrame(picture);
    }
    return animation;
}

void Animation::addSpriteFrame(SpriteFrame* frame)
{
    addFrame(AnimationFrame::create(frame));
}

void Animation::addFrame(AnimationFrame* frame)
{
    m_frames.push_back(frame);
    // The sum must grow with the list, because `Animate` divides by it.
    m_totalUnits += frame->getDelayUnits();
}

// The new animation shares the frame objects with this one and is not autoreleased, so the
// reference belongs to the caller.
Animation* Animation::copy() const
{
    auto* copied = new Animation();
    for (AnimationFrame* frame : m_frames)
        copied->addFrame(frame);
    copied->m_delayPerUnit = m_delayPerUnit;
    copied->m_loops = m_loops;
    copied->m_restoreOriginalFrame = m_restoreOriginalFrame;
    return copied;
}

Animate* Animate::create(Animation* animation)
{
    return animation ? autoreleased(new Animate(animation)) : nullptr;
}

Animate::Animate(Animation* animation) : ActionInterval(animation->getDuration()), m_animation(animation) {}

Animate::~Animate() = default;

void Animate::startWithTarget(Node* target)
{
    ActionInterval::startWithTarget(target);
    // On a node that is no sprite this is null: the action then shows nothing but still takes its
    // time.
    m_sprite = dynamic_cast<Sprite*>(target);
    // No picture has this index, so the first `update` sets one even after a repeat.
    m_shown = -1;
    m_ends.clear();
    float units = 0;
    // Each entry is the share of a loop at which a picture ends: delays of 1, 1 and 2 units give
    // 0.25, 0.5 and 1.
    for (const AnimationFrame* frame : m_animation->getFrames())
        m_ends.push_back((units += frame->getDelayUnits()) / m_animation->getTotalDelayUnits());

    m_firstLook = m_sprite && m_animation->getRestoreOriginalFrame() ? m_sprite->displayFrame() : nullptr;
}

void Animate::update(float share)
{
    const int count = static_cast<int>(m_ends.size());
    if (!m_sprite || count == 0)
        return;
    // At the end the last picture stays. Computed like the others, a share of 1 would fall on the
    // start of a new loop and show the first one again.
    int picture = count - 1;
    if (share < 1)
    {
        // A hair further, so that rounding does not keep a picture a frame too long.
        const double loops = std::max(share, 0.f) * (1 + 2e-7) * m_animation->getLoops();
        // The part of the current loop that has passed: with 2 loops, a share of 0.65 gives 1.3
        // and so 0.3, which with ends of 0.25, 0.5 and 1 is the second picture.
        const double inLoop = loops - std::floor(loops);
        picture = 0;
        while (picture < count - 1 && hasReached(inLoop, m_ends[static_cast<size_t>(picture)]))
            ++picture;
    }
    if (picture == m_shown)
        return;
    m_shown = picture;
    // A frame without a picture leaves the one before it on the sprite for its time.
    if (SpriteFrame* frame = m_animation->getFrames()[static_cast<size_t>(picture)]->getSpriteFrame())
        m_sprite->setDisplayFrame(frame);
}

void Animate::stop()
{
    // Happens only when the animation runs to its end; an action removed earlier leaves its
    // current picture.
    if (m_firstLook)
        m_sprite->setDisplayFrame(m_firstLook);
    ActionInterval::stop();
}

ActionInterval* Animate::reverse() const
{
    Animation* backwards = Animation::create();
    const auto& frames = m_animation->getFrames();
    // The same frame objects in opposite order, each with its own delay: 1, 1 and 2 units become
    // 2, 1 and 1.
    std::for_each(frames.rbegin(), frames.rend(), [&](AnimationFrame* frame) { backwards->addFrame(frame); });
    backwards->setDelayPerUnit(m_animation->getDelayPerUnit());
    backwards->setLoops(m_animation->getLoops());
    backwards->setRestoreOriginalFrame(m_animation->getRestoreOriginalFrame());
    return create(backwards);
}

AnimationCache* AnimationCache::shared()
{
    static auto* const cache = new AnimationCache();
    return cache;
}

void AnimationCache::addAnimation(Animation* animation, const std::string& name)
{
    // Null under a name means removal, so the map holds no empty entries.
    if (!animation)
        return removeAnimationByName(name);
    m_animations[name] = animation;
}

void AnimationCache::removeAnimationByName(const std::string& name)
{
    m_animations.erase(name);
}

Animation* AnimationCache::animationByName(const std::string& name) const
{
    const auto found = m_animations.find(name);
    // The caller gets the shared animation itself, not a copy, so changes to it reach all who use
    // that name.
    return found == m_animations.end() ? nullptr : found->second.getObject();
}
