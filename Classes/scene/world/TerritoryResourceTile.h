#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of a super mine. */
class TerritoryResourceTile : public NewBaseTileInfo
{
public:
    static TerritoryResourceTile* create(WorldCityInfo& tile);
};
