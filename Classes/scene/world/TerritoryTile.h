#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of a fortress. */
class TerritoryTile : public NewBaseTileInfo
{
public:
    static TerritoryTile* create(WorldCityInfo& tile);
};
