#include "scene/world/TerritoryTowerTile.h"

#include "engine/base/Log.h"

TerritoryTowerTile* TerritoryTowerTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
