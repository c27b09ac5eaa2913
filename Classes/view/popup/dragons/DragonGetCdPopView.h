#pragma once

#include "view/popup/PopupBaseView.h"

/** The first dragon egg. */
class DragonGetCdPopView : public PopupBaseView
{
public:
    static DragonGetCdPopView* create();
};
