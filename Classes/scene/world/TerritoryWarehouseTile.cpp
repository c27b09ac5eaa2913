#include "scene/world/TerritoryWarehouseTile.h"

#include "engine/base/Log.h"

TerritoryWarehouseTile* TerritoryWarehouseTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
