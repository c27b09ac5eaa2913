/*
 * Keeps a texture and takes over the blend function of the first child that has one; children are
 * otherwise added as to a plain Node.
 */
#include "engine/particle/ParticleBatchNode.h"

#include "engine/draw/Texture.h"
#include "engine/node/Protocols.h"

ParticleBatchNode* ParticleBatchNode::createWithTexture(Texture* texture, int capacity)
{
    return createWith<ParticleBatchNode>(&ParticleBatchNode::initWithTexture, texture, capacity);
}

ParticleBatchNode::ParticleBatchNode() = default;

ParticleBatchNode::~ParticleBatchNode() = default;

bool ParticleBatchNode::initWithTexture(Texture* texture, int /*capacity*/)
{
    m_texture = texture;
    return init();
}

void ParticleBatchNode::addChild(Node* child, int z, int tag)
{
    // Once a blend function is kept the cast is skipped, so a later child with another one changes
    // nothing.
    const auto* system = m_hasBlend ? nullptr : dynamic_cast<BlendProtocol*>(child);
    if (system)
    {
        m_blend = system->getBlendFunc();
        m_hasBlend = true;
    }
    Node::addChild(child, z, tag);
}
