#pragma once

#include "Ext/CCAniNode.h"

/** The first dragon egg on the display. */
class DragonGetTips : public CCAniNode
{
public:
    static DragonGetTips* create();
};
