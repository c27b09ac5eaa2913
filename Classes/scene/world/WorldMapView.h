#pragma once

#include "engine/base/Geometry.h"
#include "engine/node/Layer.h"
#include "model/MapType.h"

#include <string>

class DynamicTiledMap;
class MarchInfo;
class Sprite;
class SpriteBatch;
class ValueDict;
class ZVViewport;

/** The world map on the screen. */
class WorldMapView : public Layer // takes the touches of the viewport
{
public:
    /** Null while there is none. */
    static WorldMapView* instance();
    /** (-1, -1) starts at the player's city. */
    static WorldMapView* create(const Point& startTile, MapType type);
    /** Whether the minimap shows. */
    static bool isMiniMapModel();
    void leaveWorld();
    /** The back key: closes the open tile popup, or else leaves the map. */
    void clearPopupView();
    void updateGUI(bool show);
    // What pushes tell of the alliances' buildings
    void doAllianceArea(bool add, int tileIndex, bool isMine, bool isWarehouse, int resourceType,
                        const std::string& allianceId);
    void pushAddTower(bool add, int tileIndex, int count, const std::string& allianceId, bool isBanner);
    void trebuchetAttack(ValueDict* params);

    void gotoTilePoint(const Point& tile, bool reload, int kingdomId = -1);
    void gotoTilePoint(const Point& tile, int kingdomId, bool reload);
    void openTilePanel(unsigned index);
    /** Follows the march too. */
    void showTroopInfo(const std::string& marchUuid);
    /** (-1, -1) when it is not drawn. */
    Point getMarchPoint(MarchInfo& march);

    // Requests, from the keys that the views put together
    void afterMarchSpeedUp(ValueDict* data);
    void afterMarchCancel(ValueDict* data);
    // These two work from the city too, where there is no map.
    static void afterCityMove(ValueDict* data);
    /** Starts placing an item on the map. */
    static void gotoAddWorldItems(int itemId);

    DynamicTiledMap* m_map = nullptr;
    ZVViewport* m_viewPort = nullptr;
    Sprite* m_directionArrow = nullptr;   // points home
    SpriteBatch* m_attackBatch = nullptr; // the arrows of marches, by march tag
};
