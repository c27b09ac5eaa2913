#pragma once

#include "view/popup/PopupBaseView.h"

class WorldCityInfo;

/** A warehouse, with what the members have stored. */
class TerritoryWarehouseDetailView : public PopupBaseView
{
public:
    static TerritoryWarehouseDetailView* create(WorldCityInfo& info);
};
