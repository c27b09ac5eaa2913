#pragma once

#include "Ext/CCAniNode.h"

/** A construction site. */
class BuildCCB : public CCAniNode
{
public:
    static BuildCCB* create(int kind);
};
