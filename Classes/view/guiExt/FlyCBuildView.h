#pragma once

#include "Ext/CCAniNode.h"

/** The flying notice of what a building gave. */
class FlyCBuildView : public CCAniNode
{
public:
    static FlyCBuildView* create();
    void onShowInfo(int exp, int power);
    void onShowPowerInfo(int power);
};
