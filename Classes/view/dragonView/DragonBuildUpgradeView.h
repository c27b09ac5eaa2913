#pragma once

#include "view/popup/ArcPopupBaseView.h"

/** What a building of the valley needs for its next level. With a slot, a type that is to be built there. */
class DragonBuildUpgradeView : public ArcPopupBaseView
{
public:
    static DragonBuildUpgradeView* create(int buildKey, int slot);
};
