#include "scene/world/MonsterTile.h"

#include "engine/base/Log.h"

MonsterTile* MonsterTile::create(WorldCityInfo& /*tile*/)
{
    PENDING();
    return nullptr;
}
