#pragma once

#include "engine/node/Node.h"

/** Hides the map while it moves to another kingdom. */
class ChangeServerCover : public Node
{
public:
    static ChangeServerCover* create(int kingdomId);
};
