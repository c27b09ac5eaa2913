#pragma once

#include "view/popup/PopupBaseView.h"

/** The forge. */
class EquipSiteView : public PopupBaseView
{
public:
    static EquipSiteView* create();
};
