#include "scene/world/WorldMapView.h"

#include "controller/WorldController.h"
#include "engine/base/Log.h"
#include "scene/world/DynamicTiledMap.h"

void WorldMapView::createCity(WorldCityInfo& /*tile*/)
{
    PENDING();
}

void WorldMapView::releaseCity(WorldCityInfo& /*tile*/)
{
    PENDING();
}

Point WorldMapView::viewPointOf(const WorldCityInfo& tile) const
{
    return m_map->getViewPointByTilePoint(tile.cityTilePoint, tile.serverId);
}

Point WorldMapView::viewPointOf(unsigned index, int kingdomId) const
{
    return m_map->getViewPointByTilePoint(WorldController::getPointByIndex(index), kingdomId);
}
