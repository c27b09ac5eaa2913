#pragma once

#include "Ext/CCAniNode.h"

/** An eagle over the city. */
class EagleCCB : public CCAniNode
{
public:
    static EagleCCB* create();
};
