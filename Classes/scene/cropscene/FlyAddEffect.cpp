/*
 * Loads a layout with three signs, hangs particle trails on them and posts a notice when the
 * timeline is over. A subclass calls initWithLayout; the layout binds the signs while it loads, so
 * the trails come after it. The completion callback is set on entering the stage.
 */
#include "scene/cropscene/FlyAddEffect.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/ParticleController.h"
#include "engine/draw/Sprite.h"

namespace
{
struct TrailPart
{
    const char* particle;
    ParticleSystem::PositionType positionType;
    Color4F powerStart, powerEnd;
};

// The colours apply to power alone; other gains keep those the particle system was made with. The
// end alpha is 0 in each row, so golden particles fade out.
const TrailPart trailParts[] = {
    {"Collection_expF_1", ParticleSystem::positionRelative, {1, 0.77f, 0, 1}, {0, 0, 0, 0}},
    {"Collection_expF_2", ParticleSystem::positionFree, {1, 0.55f, 0, 1}, {1, 0.96f, 0.5f, 0}},
    {"Collection_expF_3", ParticleSystem::positionRelative, {1, 0.9f, 0, 1}, {0, 0, 0, 0}}};
} // namespace

std::vector<ParticleSystem*> FlyAddEffect::createTrail(bool isPower)
{
    std::vector<ParticleSystem*> trail;
    for (const TrailPart& part : trailParts)
    {
        ParticleSystem* particle = ParticleController::createParticle(part.particle);
        // A system that cannot be made is left out, so the trail may be shorter than the table but
        // holds no null.
        if (!particle)
            continue;
        particle->setPositionType(part.positionType);
        if (isPower)
        {
            particle->setStartColor(part.powerStart);
            particle->setEndColor(part.powerEnd);
        }
        trail.push_back(particle);
    }
    return trail;
}

FlyAddEffect::FlyAddEffect() = default;
FlyAddEffect::~FlyAddEffect() = default;

bool FlyAddEffect::initWithLayout(const char* layout, bool isPower)
{
    if (!CCBLoadFile(layout, this, this))
        return false;
    for (const Bound<Sprite>& sign : {m_sprite1, m_sprite2, m_sprite3})
    {
        // Made anew for each sign, because a node can have only one parent.
        for (ParticleSystem* particle : createTrail(isPower))
            sign->addChild(particle);
    }
    return true;
}

bool FlyAddEffect::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_sprite1, m_sprite2, m_sprite3);
}

void FlyAddEffect::onEnter()
{
    CCAniNode::onEnter();
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &FlyAddEffect::postNotification);
}

void FlyAddEffect::postNotification()
{
    post(removeAddEffect);
}
