#pragma once

#include "engine/node/Node.h"

/** What the tutorial lays over the game. */
class GuideView : public Node
{
public:
    static GuideView* create();
};
