#pragma once

#include "engine/node/Node.h"

/** Opens a zone of the city. */
class TileOpenView : public Node // a popup
{
public:
    static TileOpenView* create(int zone);
};
