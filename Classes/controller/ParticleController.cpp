/*
 * Builds particle systems from description files. Effects of the class SelfParticle take their
 * picture from the sheets that initParticle loads, while fighting effects go through the engine's
 * own creation. Descriptions fetched by name are kept and shared until purgeCache, so a changed
 * particle number must go into a copy.
 */
#include "controller/ParticleController.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeObject.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/SpriteFrameCache.h"

#include <unordered_map>

namespace
{
constexpr int batchCapacity = 500;

std::string particleFile(const std::string& name)
{
    return "particle/" + name + ".plist";
}

/** Read once, as effects come and go all the time. */
std::unordered_map<std::string, CCSafeObject<ValueDict>>& descriptions()
{
    static auto* read = new std::unordered_map<std::string, CCSafeObject<ValueDict>>;
    return *read;
}

/** Null when there is none. */
const ValueDict* descriptionOf(const std::string& name)
{
    // The lookup leaves an empty entry for a name without a file. As the entry stays null, the
    // file is tried again at the next call.
    CCSafeObject<ValueDict>& description = descriptions()[name];
    if (!description)
        description = ValueDict::createWithFile(particleFile(name));
    return description;
}

SelfParticle* createFromDictionary(const ValueDict* description, const Point& position)
{
    auto* particle = new SelfParticle;
    // Handed to the pool before anything can fail, so the early return below doesn't leak the
    // particle.
    particle->autorelease();
    particle->setInit();
    if (!particle->initWithDictionary(description))
        return nullptr;
    particle->setPositionType(ParticleSystem::positionRelative);
    // Here "textureFileName" is the name of a frame, not of a file to open, which is why the
    // sheets have to be loaded first.
    particle->initTextureBySpriteFrame(CCLoadSprite::loadResource(description->getText("textureFileName")));
    particle->setPosition(position);
    return particle;
}
} // namespace

bool ParticleController::s_ready = false;

void ParticleController::purgeCache()
{
    descriptions().clear();
}

void SelfParticle::initTextureBySpriteFrame(SpriteFrame* frame)
{
    setInit();
    // The particles show just the frame's part of the sheet; the flag is needed because a frame
    // may be packed turned on its side.
    setTextureWithRect(frame->getTexture(), frame->getRect(), frame->isRotated());
}

void ParticleController::initParticle()
{
    // What is loaded stays as it is.
    SpriteFrameCache::shared()->addSpriteFramesWithFile("World/Particle.plist");
    SpriteFrameCache::shared()->addSpriteFramesWithFile("World/Particle2.plist");
    s_ready = true;
}

SelfParticle* ParticleController::createParticle(const std::string& name, const Point& position,
                                                 int maxParticles, ValueDict* dictionary)
{
    if (!s_ready)
        return nullptr;
    // A dictionary from the caller makes the file unnecessary, so it isn't even read.
    const ValueDict* kept = dictionary ? nullptr : descriptionOf(name);
    if (maxParticles > 0)
    {
        // The kept description is copied before the number is changed; otherwise later effects of
        // that name would get the number too. A dictionary given by the caller is changed
        // directly.
        if (kept)
            *(dictionary = ValueDict::create()) = *kept;
        if (dictionary)
            dictionary->set("maxParticles", std::to_string(maxParticles));
    }
    const ValueDict* description = dictionary ? dictionary : kept;
    // Null is left when neither a dictionary nor a file was there, with or without a particle
    // number.
    return description ? createFromDictionary(description, position) : nullptr;
}

SelfParticle* ParticleController::createParticleForLua(const std::string& path)
{
    // Read from the file at each call, past the kept descriptions, so purgeCache has no bearing on
    // it.
    ValueDict* description = s_ready ? ValueDict::createWithFile(path + ".plist") : nullptr;
    return description ? createFromDictionary(description, {}) : nullptr;
}

ParticleBatchNode* ParticleController::createParticleBatch(ParticleSystem*)
{
    if (!s_ready)
        return nullptr;
    // A batch draws with a single texture, so it suits systems whose frames lie on the same sheet
    // as this one.
    return ParticleBatchNode::createWithTexture(CCLoadSprite::loadResource("Effect_0000.png")->getTexture(),
                                                batchCapacity);
}

ParticleSystem* ParticleController::createFightingParticle(const std::string& name, float duration,
                                                           const Point& position, bool autoRemove)
{
    ParticleSystem* particle = ParticleSystem::create(descriptionOf(name));
    if (!particle)
        return nullptr;
    // Duration and position are set on the particle, not in the description, which other effects
    // of that name share.
    particle->setDuration(duration);
    particle->setPosition(position);
    particle->setAutoRemoveOnFinish(autoRemove);
    return particle;
}
