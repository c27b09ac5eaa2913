/*
 * Declares a node that is made from a building key.
 */
#pragma once

#include "engine/node/Node.h"

class CityDefenseView : public Node // a popup
{
public:
    static CityDefenseView* create(int buildKey);
};
