/*
 * Builds an animation from numbered sprite frames or from a given array, and plays it once a delay
 * has passed. Both ways end in build, which takes over the delay and loop count of that moment;
 * later changes to them need another build. play then runs delay, animation and end action in
 * sequence.
 */
#include "Ext/GUI/SpriteSheetAni.h"

#include "Ext/CCLoadSprite.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteFrame.h"

static constexpr float unitsPerFrame = 0.3f;

SpriteSheetAni* SpriteSheetAni::create(const std::string& aniName, int loop, bool endRemove, int type,
                                       float delayPerUnit, int totalFrame)
{
    auto* made = createWith<SpriteSheetAni>(static_cast<bool (Sprite::*)()>(&Sprite::init));
    if (!made)
        return nullptr;
    made->setAniName(aniName);
    made->setLoop(loop);
    made->setEndRemove(endRemove);
    made->setType(type);
    made->setDelayPerUnit(delayPerUnit);
    made->setTotalFrame(totalFrame);
    made->buildByName();
    return made;
}

void SpriteSheetAni::buildByName()
{
    ValueArray frames;
    // The bound is included: a total of 3 asks for frames 0 to 3, and the first missing one ends
    // the list early.
    for (int number = 0; number <= m_totalFrame; ++number)
    {
        SpriteFrame* frame = CCLoadSprite::getSF(m_aniName + std::to_string(number) + ".png");
        if (!frame)
            break;
        frames.add(AnimationFrame::create(frame, unitsPerFrame));
    }
    build(&frames);
}

void SpriteSheetAni::setAF(ValueArray* frames)
{
    setArrayAF(frames);
    build(frames);
}

void SpriteSheetAni::build(const ValueArray* frames)
{
    // A negative loop count becomes 0, since the cast would turn -1 into a huge number.
    setAnimation(Animation::create(frames, m_delayPerUnit, static_cast<unsigned>(std::max(m_loop, 0))));
}

void SpriteSheetAni::play(float delay)
{
    EXPECT_THAT_OR_LOG(m_animation, "SpriteSheetAni: there is no animation to play");
    if (!m_animation)
        return;
    // Not kept: it holds this sprite.
    ActionInstant* end = m_animationEnd;
    // An end action of the caller's replaces onAnimationEnd, and with it both removal and
    // callback.
    if (!end)
        end = NodeCallback::create(this, &SpriteSheetAni::onAnimationEnd);
    runAction(Sequence::create({DelayTime::create(delay), Animate::create(m_animation), end}));
}

void SpriteSheetAni::setCallback(RefObject* target, Handler<> function)
{
    m_target.set(target);
    m_callback = function;
}

void SpriteSheetAni::onAnimationEnd(Node* /*node*/)
{
    if (m_endRemove)
        removeFromParent();
    // The target is held weakly, so it is kept alive for the length of the call.
    const KeepAlive target(m_target.get());
    m_callback(m_target.get());
}

void SpriteSheetAni::onExit()
{
    // Leaving the stage early cuts the sequence, so its end action does not run.
    stopAllActions();
    Sprite::onExit();
}
