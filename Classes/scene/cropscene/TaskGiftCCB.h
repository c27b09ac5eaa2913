#pragma once

#include "Ext/CCAniNode.h"

/** The gift in the bubble of a finished quest. */
class TaskGiftCCB : public CCAniNode
{
public:
    static TaskGiftCCB* create();
};
