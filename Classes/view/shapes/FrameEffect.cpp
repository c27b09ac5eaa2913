/*
 * Builds a one-shot sprite animation from numbered frames already in the frame cache. The caller
 * has to add the sprite to a running scene for its action to play.
 */
#include "view/shapes/FrameEffect.h"

#include "Ext/NumberedName.h"
#include "engine/action/Animation.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"

Sprite* createFrameEffect(const std::string& pattern, int count, float scale, float secondsPerFrame)
{
    Sprite* effect = Sprite::create();
    effect->setScale(scale);
    Animation* animation = Animation::create();
    animation->setDelayPerUnit(secondsPerFrame);
    for (int i = 0; i < count; ++i)
        if (SpriteFrame* frame = SpriteFrameCache::shared()->spriteFrameByName(numberedName(pattern, i)))
            animation->addSpriteFrame(frame);
    // With 4 frames at 0.1 seconds each, the sprite goes after about 0.4 seconds.
    effect->runAction(Sequence::create(Animate::create(animation), RemoveSelf::create()));
    return effect;
}
