#pragma once

#include "view/popup/ArcPopupBaseView.h"

/** Hatches dragons. */
class DragonBornView : public ArcPopupBaseView
{
public:
    static DragonBornView* create();
};
