#pragma once

#include "engine/node/Node.h"

/** The first battle, by script. */
class BattlefieldSceneNew : public Node
{
public:
    static BattlefieldSceneNew* create();
    void battleBuildGuideEnd();
};
