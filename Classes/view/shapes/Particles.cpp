#include "view/shapes/Particles.h"

#include "controller/ParticleController.h"

void addParticles(Node* holder, const std::string& prefix, int count, bool relative)
{
    for (int i = 1; holder && i <= count; ++i)
    {
        ParticleSystem* particles = ParticleController::createParticle(prefix + std::to_string(i));
        if (!particles)
            continue;
        if (relative)
            particles->setPositionType(ParticleSystem::positionRelative);
        holder->addChild(particles);
    }
}
