#pragma once

#include "engine/node/Node.h"

/** A building or an empty place of the city. */
class FunBuild : public Node
{
public:
    void showBuildBtnsViewForGuide();
};
