#pragma once

#include "engine/node/Layer.h"

#include <string>

/** The battle of the tutorial. */
class BattlefieldScene : public Layer
{
public:
    static BattlefieldScene* create();
    /** What the battle has loaded for the tutorial under that name, or null. */
    Node* getCCBCache(const std::string& name);
};
