#pragma once

#include "engine/node/Node.h"

/** Power that flies up; posts "removeAddEffect" when it is done. */
class FlyAddPower : public Node // with timelines
{
public:
    static FlyAddPower* create();
};
