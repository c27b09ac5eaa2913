#pragma once

#include "view/popup/ArcPopupBaseView.h"

/** What can be built on an empty plot of the valley. */
class DragonBuildListView : public ArcPopupBaseView
{
public:
    static DragonBuildListView* create(int slot);
};
