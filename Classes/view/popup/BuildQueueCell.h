#pragma once

#include "engine/node/Node.h"

/** The cell of a build queue in the head-up display. */
class BuildQueueCell : public Node // with timelines
{
public:
    static BuildQueueCell* create(int qid);
    void setQid(int qid);
};
