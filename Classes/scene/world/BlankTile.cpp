#include "scene/world/BlankTile.h"

#include "engine/base/Log.h"

BlankTile* BlankTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
