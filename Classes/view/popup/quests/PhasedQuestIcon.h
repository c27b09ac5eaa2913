#pragma once

#include "Ext/CCAniNode.h"

/** The current phased quest on the display. */
class PhasedQuestIcon : public CCAniNode
{
public:
    static PhasedQuestIcon* create();
};
