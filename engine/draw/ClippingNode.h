#pragma once

#include "engine/node/Holder.h"

/** Draws its children only where the stencil node draws, or only where it doesn't. */
class ClippingNode : public Holder
{
public:
    static ClippingNode* create(Node* stencil = nullptr);

    /** Retained; lives in this node's space without being a child. Without one nothing is clipped. */
    virtual void setStencil(Node* stencil) { hold(stencil); }
    virtual Node* getStencil() const { return getHeld(); }
    virtual void setInverted(bool inverted) { m_inverted = inverted; }
    /** Where the stencil's alpha is at most this it does not count; from 1 on, its shape alone does. */
    virtual void setAlphaThreshold(float threshold) { m_alphaThreshold = threshold; }

    void visit() override;

private:
    void visitStencil();

    float m_alphaThreshold = 1;
    bool m_inverted = false;
};
