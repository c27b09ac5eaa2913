#pragma once

#include "Ext/CCAniNode.h"

/** The cell of a build queue in the head-up display. */
class BuildQueueCell : public CCAniNode
{
public:
    static BuildQueueCell* create(int qid);
    void setQid(int qid);
};
