#pragma once

#include "view/popup/ArcPopupBaseView.h"

/** Tells of a building of the valley, and demolishes it. */
class DragonBuildView : public ArcPopupBaseView
{
public:
    static DragonBuildView* create(int buildKey);
};
