#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of a tower. */
class TerritoryTowerTile : public NewBaseTileInfo
{
public:
    static TerritoryTowerTile* create(WorldCityInfo& tile);
};
