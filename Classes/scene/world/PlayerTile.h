#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of a city or a camp. */
class PlayerTile : public NewBaseTileInfo
{
public:
    static PlayerTile* create(WorldCityInfo& tile);
};
