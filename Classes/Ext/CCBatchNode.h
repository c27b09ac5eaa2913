#pragma once

#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

class Texture;

/** A layer for sprites of any sheet. Its texture and blend function are for whoever asks; it draws nothing.
 */
class CCBatchNode : public Node, public BlendProtocol
{
public:
    static CCBatchNode* create();
    ~CCBatchNode() override;

    virtual void setTexture(Texture* texture);
    virtual Texture* getTexture() const { return m_texture; }
    void setBlendFunc(BlendFunc blend) override { m_blend = blend; }
    BlendFunc getBlendFunc() const override { return m_blend; }

private:
    Texture* m_texture = nullptr;
    BlendFunc m_blend;
};
