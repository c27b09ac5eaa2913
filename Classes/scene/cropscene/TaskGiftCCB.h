#pragma once

#include "engine/node/Node.h"

/** The gift in the bubble of a finished quest. */
class TaskGiftCCB : public Node // with timelines
{
public:
    static TaskGiftCCB* create();
};
