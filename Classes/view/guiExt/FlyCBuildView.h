#pragma once

#include "engine/node/Node.h"

/** The flying notice of what a building gave. */
class FlyCBuildView : public Node // with timelines
{
public:
    static FlyCBuildView* create();
    void onShowInfo(int exp, int power);
    void onShowPowerInfo(int power);
};
