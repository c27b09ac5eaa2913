#pragma once

#include "Ext/CCAniNode.h"

/** The glow of a building under work. */
class InnerRiskCCB : public CCAniNode
{
public:
    static InnerRiskCCB* create();
    virtual bool initInnerRiskCCB();
};
