#include "scene/world/TerritoryResourceTile.h"

#include "engine/base/Log.h"

TerritoryResourceTile* TerritoryResourceTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
