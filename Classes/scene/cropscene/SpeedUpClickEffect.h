#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"

class ParticleBatchNode;

/** The burst where the player taps to speed up. */
class SpeedUpClickEffect : public CCAniNode
{
public:
    static SpeedUpClickEffect* create();
    bool init() override;
    ~SpeedUpClickEffect() override;
    void play();
    void show() { setVisible(true); }
    void hide() { setVisible(false); }

private:
    void addParticle();

    CCSafeObject<ParticleBatchNode> m_batchNode;
};
