#pragma once

#include "Ext/CCAniNode.h"

class Touch;

/** The sea monster in the port. */
class SeaMonsterCCB : public CCAniNode
{
public:
    static SeaMonsterCCB* create();
    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* touch);
};
