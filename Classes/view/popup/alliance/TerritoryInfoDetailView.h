#pragma once

#include "view/popup/PopupBaseView.h"

class WorldCityInfo;

/** A fortress, a turret, a warehouse or a banner, with its garrison. */
class TerritoryInfoDetailView : public PopupBaseView
{
public:
    static TerritoryInfoDetailView* create(WorldCityInfo& info);
};
