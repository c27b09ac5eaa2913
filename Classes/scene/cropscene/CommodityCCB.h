#pragma once

#include "Ext/CCAniNode.h"

class Touch;

/** The merchant's stall. */
class CommodityCCB : public CCAniNode
{
public:
    static CommodityCCB* create();
    bool ccTouchBegan(Touch* touch);
    void ccTouchEnded(Touch* touch);
};
