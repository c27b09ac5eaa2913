#include "scene/world/TerritoryTile.h"

#include "engine/base/Log.h"

TerritoryTile* TerritoryTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
