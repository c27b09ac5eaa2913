#pragma once

#include "view/popup/store/MaterialRingView.h"

/** Makes food for dragons, in the city's workshop. */
class DragonFoodMakeView : public MaterialRingView
{
public:
    static DragonFoodMakeView* create();
    using ArcPopupBaseView::init;
    bool init() override;
};
