#pragma once

#include "view/popup/PopupBaseView.h"

/** Makes dragon eggs. */
class DragonMakeEggView : public PopupBaseView
{
public:
    static DragonMakeEggView* create();
};
