/*
 * Builds an effect out of several particle systems: the overload with a prefix numbers the names
 * from 1 and hands them to the other, which passes over a name that yields no system.
 */
#include "view/shapes/Particles.h"

#include "controller/ParticleController.h"

void addParticles(Node* holder, const std::vector<std::string>& names, const Point& place)
{
    if (!holder)
        return;
    for (const std::string& name : names)
        if (ParticleSystem* particles = ParticleController::createParticle(name, place))
            holder->addChild(particles);
}

void addParticles(Node* holder, const std::string& prefix, int count, const Point& place)
{
    std::vector<std::string> names;
    for (int i = 1; i <= count; ++i)
        names.push_back(prefix + std::to_string(i));
    addParticles(holder, names, place);
}
