#pragma once

#include "engine/base/Ref.h"
#include "engine/node/Node.h"

class Texture;

/**
 * Holds particle systems of one texture and one blend function, so that they are neighbours when they are
 * drawn and share a draw call. It takes anything; what differs is drawn apart.
 */
class ParticleBatchNode : public Node
{
public:
    static ParticleBatchNode* createWithTexture(Texture* texture, int capacity = 500);
    ParticleBatchNode();
    ~ParticleBatchNode() override;
    virtual bool initWithTexture(Texture* texture, int capacity);

    Texture* getTexture() const { return m_texture; }
    /** That of the first system added. */
    BlendFunc getBlendFunc() const { return m_blend; }

    using Node::addChild;
    void addChild(Node* child, int z, int tag) override;

private:
    Ref<Texture> m_texture;
    BlendFunc m_blend;
    bool m_hasBlend = false;
};
