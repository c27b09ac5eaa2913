/*
 * Plays named animations on one sprite. The sprite keeps the names, while the animations lie in
 * the shared `AnimationCache`, so a state has to be added before `play` can find it. A state with
 * a successor runs two actions side by side: the animation, and a delay that ends in
 * `playNextStatus`. Both `stop` and a fresh start in `play` end all actions of the sprite, that
 * delay included.
 */
#include "view/utils/ui/QBAnimationSprite.h"

#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

#include <algorithm>

QBAnimationSprite* QBAnimationSprite::create()
{
    return createWith<QBAnimationSprite>(&QBAnimationSprite::init);
}

void QBAnimationSprite::addStatus(const std::string& name, Animation* animation)
{
    if (!animation)
        return;
    m_names.push_back(name);
    AnimationCache::shared()->addAnimation(animation, name);
    LOG_INFO("[QBAnimationSprite] add status=%s, len=%d", name.c_str(),
             static_cast<int>(animation->getFrames().size()));
}

void QBAnimationSprite::addStatus(const std::string& name, const ValueArray* frames, int fps)
{
    // A rate below 1 counts as 1, so nothing is divided by zero; 10 frames a second give 0.1
    // seconds each.
    if (frames)
        addStatus(name, Animation::create(frames, 1 / static_cast<float>(std::max(fps, 1))));
}

void QBAnimationSprite::play(const std::string& name, int loops, bool force)
{
    if (std::ranges::find(m_names, name) == m_names.end())
    {
        LOG_INFO("[QBAnimationSprite] not found status name=%s", name.c_str());
        return;
    }
    if (!force && m_playing && name == m_status && loops == m_loops)
        return;
    m_loops = loops;
    stopAllActions();
    m_playing = true;
    m_status = name;
    Animation* animation = AnimationCache::shared()->animationByName(name);
    if (!animation)
        return;

    animation->setRestoreOriginalFrame(true);
    // For an endless run the animation itself has one round, and `RepeatForever` repeats it.
    animation->setLoops(loops < 0 ? 1 : static_cast<unsigned>(loops));
    Animate* animate = Animate::create(animation);
    if (loops < 0)
        runAction(RepeatForever::create(animate));
    else
        runAction(animate);

    const auto& frames = animation->getFrames();
    SpriteFrame* first = frames.empty() ? nullptr : frames.front()->getSpriteFrame();
    if (!first)
    {
        LOG_INFO("[QBAnimationSprite] fabric crash: status name=%s, sprite frame len=%d! "
                 "curAnimationFrame=%p",
                 name.c_str(), static_cast<int>(frames.size()), static_cast<void*>(first));
        return;
    }
    initWithSpriteFrame(first);
    // One round, whatever `loops` says: 8 frames of 0.125 seconds make 1 second.
    m_duration = static_cast<float>(frames.size()) * animation->getDelayPerUnit();
}

void QBAnimationSprite::play(const std::string& name, int loops, const std::string& nextName, int nextLoops,
                             bool force)
{
    play(name, loops, force);
    m_nextStatus = nextName;
    m_nextLoops = nextLoops;
    // Has to come after `play`, whose `stopAllActions` would end this delay too.
    runAction(Sequence::create(DelayTime::create(m_duration),
                               VoidCallback::create(this, &QBAnimationSprite::playNextStatus)));
}

void QBAnimationSprite::playNextStatus()
{
    play(m_nextStatus, m_nextLoops, false);
    // Cleared only now, because `play` takes the name by reference.
    m_nextStatus.clear();
    m_nextLoops = forever;
}

void QBAnimationSprite::stop()
{
    m_playing = false;
    stopAllActions();
}

void QBAnimationSprite::clear()
{
    // The cache is shared, so another sprite with a state of this name can't find it there any
    // more either.
    for (const std::string& name : m_names)
        AnimationCache::shared()->removeAnimationByName(name);
    m_names.clear();
}
