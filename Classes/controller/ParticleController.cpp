#include "controller/ParticleController.h"

#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"

void SelfParticle::initTextureBySpriteFrame(SpriteFrame*)
{
    PENDING();
}

void ParticleController::initParticle()
{
    PENDING();
}

SelfParticle* ParticleController::createParticleForLua(const std::string&)
{
    PENDING();
    return {};
}

ParticleBatchNode* ParticleController::createParticleBatch(ParticleSystem*)
{
    PENDING();
    return {};
}

ParticleSystem* ParticleController::createFightingParticle(const std::string&, float, const Point&, bool)
{
    PENDING();
    return {};
}
