#include "scene/world/PlayerTile.h"

#include "engine/base/Log.h"

PlayerTile* PlayerTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
