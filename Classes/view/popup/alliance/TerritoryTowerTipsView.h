#pragma once

#include "view/popup/PopupBaseView.h"

class WorldCityInfo;

/** What an alliance's building is for. */
class TerritoryTowerTipsView : public PopupBaseView
{
public:
    static TerritoryTowerTipsView* create(WorldCityInfo& info, bool inSelfServer);
};
