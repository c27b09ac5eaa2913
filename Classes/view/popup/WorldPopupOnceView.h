#pragma once

#include "engine/node/Node.h"

/** Introduces the world map, once. */
class WorldPopupOnceView : public Node // a popup
{
public:
    static WorldPopupOnceView* create();
};
