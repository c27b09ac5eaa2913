#pragma once

#include "Ext/CCSafeObject.h"

#include <vector>

class Node;
class ParticleBatchNode;
class ParticleSystem;

/** Gathers particles of the shared sheet under one holder, so that those of equal blending are drawn at once.
 */
class ParticleBatches
{
public:
    ParticleBatches();
    ~ParticleBatches();

    /**
     * The particle joins the newest batch of its blending. True when there was none, and the holder got a new
     * one. Nothing happens without a particle or a holder.
     */
    bool add(ParticleSystem* particle, Node* holder);
    /** Takes the batches off their holder, with all that they show. */
    void clear();
    bool isEmpty() const { return m_batches.empty(); }

private:
    std::vector<CCSafeObject<ParticleBatchNode>> m_batches;
};
