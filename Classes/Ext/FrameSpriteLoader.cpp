/*
 * `start` puts the shared loader on the scheduler, and its first `update` takes it off again and
 * posts the notice.
 */
#include "Ext/FrameSpriteLoader.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "engine/director/Scheduler.h"

FrameSpriteLoader* FrameSpriteLoader::getInstance()
{
    static auto* loader = new FrameSpriteLoader;
    return loader;
}

void FrameSpriteLoader::start()
{
    Scheduler::shared()->unscheduleUpdate(this);
    Scheduler::shared()->scheduleUpdate(this);
}

void FrameSpriteLoader::update(float)
{
    // Comes before the notice, so that a listener may call `start` again without being undone.
    Scheduler::shared()->unscheduleUpdate(this);
    post("spriteLoadComplete");
}
