/*
 * Sorts particles into batch nodes, one per holder and blending, and remembers the batches it made
 * so that clear can remove them.
 */
#include "Ext/ParticleBatches.h"

#include "controller/ParticleController.h"

// Defined here and not in the header, which only declares ParticleBatchNode.
ParticleBatches::ParticleBatches() = default;
ParticleBatches::~ParticleBatches() = default;

bool ParticleBatches::add(ParticleSystem* particle, Node* holder)
{
    if (!particle || !holder)
        return false;
    // From the back, so that the newest match is found first.
    for (auto batch = m_batches.rbegin(); batch != m_batches.rend(); ++batch)
    {
        // Whoever empties the holder takes its batches along.
        if ((*batch)->getParent() == holder && (*batch)->getBlendFunc() == particle->getBlendFunc())
        {
            (*batch)->addChild(particle);
            return false;
        }
    }
    ParticleBatchNode* batch = ParticleController::createParticleBatch();
    // False here doesn't mean that the particle joined a batch: it was added nowhere.
    if (!batch)
        return false;
    holder->addChild(batch);
    batch->addChild(particle);
    m_batches.emplace_back(batch);
    return true;
}

void ParticleBatches::clear()
{
    for (ParticleBatchNode* batch : m_batches)
        batch->removeFromParent();
    m_batches.clear();
}
