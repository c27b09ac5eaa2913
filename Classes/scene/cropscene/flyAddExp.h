#pragma once

#include "engine/node/Node.h"

/** Experience that flies up; posts "removeAddEffect" when it is done. */
class FlyAddExp : public Node // with timelines
{
public:
    static FlyAddExp* create();
};
