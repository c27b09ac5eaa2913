#include "scene/world/TerritoryBannerTile.h"

#include "engine/base/Log.h"

TerritoryBannerTile* TerritoryBannerTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
