#pragma once

#include "Ext/CCAniNode.h"

/** The glow of a speed-up. */
class InnerRiskCCB : public CCAniNode
{
public:
    static InnerRiskCCB* create();
};
