#pragma once

#include "view/popup/PopupBaseView.h"

class WorldCityInfo;

/** A super mine, with those who gather there. */
class TerritoryResourceDetailView : public PopupBaseView
{
public:
    static TerritoryResourceDetailView* create(WorldCityInfo& info);
};
