#pragma once

#include "engine/node/Node.h"

/** Confirms that two places of the city change. */
class MoveBuildView : public Node // a popup
{
public:
    static MoveBuildView* create();
};
