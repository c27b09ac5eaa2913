#include "scene/world/DynamicTiledMap.h"

#include "engine/base/Log.h"

Point DynamicTiledMap::getTilePointByViewPoint(const Point& /*viewPoint*/)
{
    PENDING();
    return {};
}

Point DynamicTiledMap::getViewPointByTilePoint(const Point& /*tile*/, int /*kingdomId*/)
{
    PENDING();
    return {};
}

int DynamicTiledMap::getServerIdByViewPoint(const Point& /*viewPoint*/)
{
    PENDING();
    return 0;
}

void DynamicTiledMap::updateDynamicMap(const Point& /*tile*/)
{
    PENDING();
}
