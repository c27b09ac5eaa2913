#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of an alliance's warehouse. */
class TerritoryWarehouseTile : public NewBaseTileInfo
{
public:
    static TerritoryWarehouseTile* create(WorldCityInfo& tile);
};
