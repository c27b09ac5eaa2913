#pragma once

#include "engine/base/Geometry.h"
#include "engine/node/Node.h"

/** The ground of the world map, laid out around the screen as it moves. */
class DynamicTiledMap : public Node
{
public:
    Point getTilePointByViewPoint(const Point& viewPoint);
    /** A kingdom of -1 is the current one. */
    Point getViewPointByTilePoint(const Point& tile, int kingdomId = -1);
    int getServerIdByViewPoint(const Point& viewPoint);
    /** Asks for the tiles around one; (-1, -1) reloads all that is in view. */
    void updateDynamicMap(const Point& tile);
};
