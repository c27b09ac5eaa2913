#pragma once

#include "view/popup/ArcPopupBaseView.h"

/** Makes food for dragons. */
class DragonFoodMakeView : public ArcPopupBaseView
{
public:
    static DragonFoodMakeView* create();
};
