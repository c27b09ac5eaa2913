#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of empty land. */
class BlankTile : public NewBaseTileInfo
{
public:
    static BlankTile* create(WorldCityInfo& tile);
};
