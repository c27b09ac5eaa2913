#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of a banner. */
class TerritoryBannerTile : public NewBaseTileInfo
{
public:
    static TerritoryBannerTile* create(WorldCityInfo& tile);
};
