#pragma once

#include "scene/world/NewBaseTileInfo.h"

class WorldCityInfo;

/** The ring of a monster camp. */
class MonsterTile : public NewBaseTileInfo
{
public:
    static MonsterTile* create(WorldCityInfo& tile);
};
