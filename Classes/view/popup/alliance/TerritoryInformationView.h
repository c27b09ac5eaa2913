#pragma once

#include "view/popup/PopupBaseView.h"

class WorldCityInfo;

/** A finished turret, with those whom it has killed. */
class TerritoryInformationView : public PopupBaseView
{
public:
    static TerritoryInformationView* create(WorldCityInfo& info);
};
