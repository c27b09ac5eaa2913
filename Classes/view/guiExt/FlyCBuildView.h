#pragma once

#include "view/guiExt/FlyCBuildNotice.h"

/** Tells what the player gained by a dragon building or by equipment. */
class FlyCBuildView : public FlyCBuildNotice
{
public:
    static FlyCBuildView* create();
    bool initFlyCBuildView();
    void onShowInfo(int exp, int power);
    /** Power can be lost, too. */
    void onShowPowerInfo(int power);
};
