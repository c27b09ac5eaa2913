#pragma once

#include "engine/base/Geometry.h"
#include "engine/tilemap/TileMap.h"

/**
 * The ground of the world map, laid out around the screen as it moves. It asks for what lies there, and
 * changes the kingdom when the screen's centre crosses into another. View points are in its own space.
 */
class DynamicTiledMap : public TileMap
{
public:
    /** In place of a tile. */
    static constexpr Point allInView = {-1, -1};
    /** Of the map that decorates the strip between kingdoms, and of its holder on the main one. */
    static constexpr int overlayTag = 100000;
    /** Of the first of the nine masks. */
    static constexpr int maskTag = 200000;

    /** Null when the file can't be loaded. */
    static DynamicTiledMap* create(const std::string& file, const Point& startTile, int wrapSize);
    using TileMap::setPosition;
    void setPosition(const Point& position) override;

    /** The tile in the kingdom that the point lies in; off its map in the strip between two. */
    Point getTilePointByViewPoint(const Point& viewPoint);
    /** The tile at a point that counts from its kingdom's origin. */
    Point getTileMapPointByViewPoint(const Point& inKingdom);
    /** The middle of the tile. A kingdom of -1 is the current one. */
    Point getViewPointByTilePoint(const Point& tile, int kingdomId = -1);
    /** 0 where there is none. */
    int getServerIdByViewPoint(const Point& viewPoint);

    /** Asks for the tiles around one, or lays out and reloads `allInView`. */
    void updateDynamicMap(const Point& tile);
    /** Asks for the area round a tile of a neighbouring kingdom. */
    void updataBoderMap(const Point& tile, int kingdomId);
    /** Darkens every kingdom but the player's. */
    void onShowMapMask();

    Point m_layoutCenterTile;   // the ground was last laid out round it
    bool m_requestSent = false; // for whoever has cleared it

private:
    bool isNeedUpdate();
    void layOut();
    void switchKingdom(int kingdomId);
    void askForNeighbours();
    /** A kingdom of -1 is the current one. */
    void ask(const Point& tile, int kingdomId, bool isWholeArea);
    /** The view point that shows at a point of the screen when the map stands there. */
    Point viewPointAt(const Point& onScreen, const Point& position) const;

    Point m_lastCenterTile; // under the screen's centre
};
