#pragma once

#include "engine/node/Node.h"

/** Sells an effect for the city. */
class BuyBuffCCB : public Node // a popup
{
public:
    static BuyBuffCCB* create();
};
