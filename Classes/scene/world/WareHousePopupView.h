#pragma once

#include "view/popup/PopupBaseView.h"

/** Chooses the place for an alliance's warehouse. */
class WareHousePopupView : public PopupBaseView
{
public:
    static WareHousePopupView* create(int tileIndex);
};
