#pragma once

#include "engine/node/Node.h"

/** Asks where on the map to go. */
class MoveToView : public Node // a popup
{
public:
    static MoveToView* create();
};
