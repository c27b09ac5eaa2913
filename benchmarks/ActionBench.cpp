/*
 * Times one frame's update of 10,000 running actions, and of a particle system. The sprites stand
 * on no stage and are never drawn, so the figures are those of the updates alone.
 */
#include "Bench.h"

#include "engine/action/ActionManager.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleSystem.h"

namespace
{
// Takes a function, not an action, because each sprite needs an action of its own.
void measureActions(ActionInterval* (*make)())
{
    // The vector holds bare pointers; the pool keeps the sprites until the end of the function.
    AutoreleasePool pool;
    std::vector<Sprite*> sprites;
    for (int i = 0; i < 10000; ++i)
    {
        sprites.push_back(Sprite::create());
        sprites.back()->onEnter();
        sprites.back()->runAction(make());
    }
    measure([] { ActionManager::shared()->update(1 / 60.f); });
    for (Sprite* sprite : sprites)
    {
        // The action manager is shared, so actions left in it would be counted in later
        // measurements.
        sprite->onExit();
        sprite->cleanup();
    }
}
} // namespace

BENCH("10,000 sprites that move", 3)
{
    measureActions(
        []() -> ActionInterval* {
            // At 1/60 second a round, this move lasts 60,000 rounds.
            return MoveBy::create(1000, {100, 100});
        });
}

BENCH("10,000 sprites in an endless eased series", 4)
{
    measureActions(
        []() -> ActionInterval*
        {
            return RepeatForever::create(
                Sequence::create(EaseSineOut::create(MoveBy::create(1, {100, 0})), ScaleTo::create(1, 2)));
        });
}

BENCH("10,000 particles", 4)
{
    AutoreleasePool pool;
    ValueDict* const description = ValueDict::create();
    description->set("maxParticles", 10000);
    description->set("textureFileName", "particle_fire.png");
    description->set("speed", 100);
    ParticleSystem* const system = ParticleSystem::create(description);
    // A second passes uncounted first, so that particles are out when the measurement begins.
    for (int i = 0; i < 60; ++i)
        system->update(1 / 60.f);
    measure([&] { system->update(1 / 60.f); });
}
