#pragma once

#include "Ext/CCAniNode.h"

/** The gift box at a finished quest. */
class TaskGiftCCB : public CCAniNode
{
public:
    static TaskGiftCCB* create();
    virtual bool initTaskGiftCCB();
};
