#pragma once

#include "engine/node/Layer.h"

/** The title bar that pads show for the popup modes of the head-up display. */
class UIComponentOldTitle : public Layer
{
public:
    static UIComponentOldTitle* create(int type);
};
