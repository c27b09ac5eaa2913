#include "scene/world/DynamicTiledMap.h"

#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

#include <algorithm>

Point DynamicTiledMap::getTilePointByViewPoint(const Point& /*viewPoint*/)
{
    PENDING();
    return {};
}

Point DynamicTiledMap::getViewPointByTilePoint(const Point& tile, int kingdomId)
{
    WorldController* world = WorldController::getInstance();
    if (kingdomId == -1)
        kingdomId = GlobalData::shared()->playerInfo.currentServerId;
    // Beyond the edge counts the kingdom that the nearest tile was loaded for.
    const Point nearest(std::max(0.f, std::min(tile.x, static_cast<float>(world->mapWidth - 1))),
                        std::max(0.f, std::min(tile.y, static_cast<float>(world->mapHeight - 1))));
    if (nearest != tile)
        if (const WorldCityInfo* edge = world->findTile(WorldController::getIndexByPoint(nearest)))
            kingdomId = edge->serverId;

    constexpr Size halfTile = WorldController::tileSize * 0.5f;
    const Point middle(static_cast<float>(world->mapViewWidth / 2),
                       static_cast<float>(world->mapViewHeight / 2));
    const Point away =
        tile - Point(static_cast<float>(world->mapWidth / 2), static_cast<float>(world->mapHeight / 2));
    const Point origin = world->getServerViewPosByPos(WorldController::getServerPosById(kingdomId));
    return origin + middle + Point((away.x - away.y) * halfTile.width, -(away.x + away.y) * halfTile.height);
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

void DynamicTiledMap::setPosition(const Point& position)
{
    PENDING();
    TileMap::setPosition(position);
}

DynamicTiledMap* DynamicTiledMap::create(const std::string& /*file*/, const Point& /*startTile*/,
                                         int /*wrapSize*/)
{
    PENDING();
    return nullptr;
}

Point DynamicTiledMap::getTileMapPointByViewPoint(const Point& /*inKingdom*/)
{
    PENDING();
    return {-1, -1};
}

void DynamicTiledMap::updataBoderMap(const Point& /*tile*/, int /*kingdomId*/)
{
    PENDING();
}

void DynamicTiledMap::onShowMapMask()
{
    PENDING();
}
