/*
 * Declares a popup node created from two integers, buildKey and pos.
 */
#pragma once

#include "engine/node/Node.h"

class DrillsUnlockView : public Node // a popup
{
public:
    static DrillsUnlockView* create(int buildKey, int pos);
};
