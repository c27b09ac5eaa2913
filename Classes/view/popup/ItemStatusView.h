#pragma once

#include "engine/node/Node.h"

/** The running effects of items. */
class ItemStatusView : public Node // a popup
{
public:
    static ItemStatusView* create();
};
