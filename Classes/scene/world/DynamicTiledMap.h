#pragma once

#include "engine/base/Geometry.h"
#include "engine/tilemap/TileMap.h"

/** The ground of the world map, laid out around the screen as it moves. */
class DynamicTiledMap : public TileMap
{
public:
    /** In place of a tile. */
    static constexpr Point allInView = {-1, -1};

    Point getTilePointByViewPoint(const Point& viewPoint);
    /** The middle of the tile. A kingdom of -1 is the current one. */
    Point getViewPointByTilePoint(const Point& tile, int kingdomId = -1);
    int getServerIdByViewPoint(const Point& viewPoint);
    /** Asks for the tiles around one, or lays out and reloads `allInView`. */
    void updateDynamicMap(const Point& tile);
};
