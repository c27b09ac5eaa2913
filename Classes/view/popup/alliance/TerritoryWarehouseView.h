#pragma once

#include "view/popup/PopupBaseView.h"

/** Stores resources in the warehouse, or takes them back. */
class TerritoryWarehouseView : public PopupBaseView
{
public:
    static TerritoryWarehouseView* create(int tileIndex, bool isStore);
};
