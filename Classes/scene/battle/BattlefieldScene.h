#pragma once

#include "engine/node/Layer.h"

/** The battle of the tutorial. */
class BattlefieldScene : public Layer
{
public:
    static BattlefieldScene* create();
};
