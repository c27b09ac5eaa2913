#pragma once

#include "engine/base/Geometry.h"
#include "engine/node/Layer.h"
#include "model/MapType.h"
#include "model/WorldTypes.h"
#include "scene/world/BatchTagType.h"

#include <string>

class DynamicTiledMap;
class MarchInfo;
class Sprite;
class SpriteBatch;
class ValueDict;
class WorldCityInfo;
class ZVViewport;

/** The world map on the screen. */
class WorldMapView : public Layer // takes the touches of the viewport
{
public:
    WorldMapView();
    ~WorldMapView() override;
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
    void removeCover();

    // Areas and their tiles
    /** Takes the server's answer for an area. */
    void callBackMapInfo(ValueDict* params);
    /** Asks for the next border of a neighbouring kingdom that waits. */
    void onSendHelpCmd();
    /** Draws whatever is on the tile. */
    void createCity(WorldCityInfo& tile);
    void addBatchItem(BatchTagType kind, unsigned index, RefObject* data = nullptr);
    void delBatchItem(BatchTagType kind, unsigned index);
    /** With the borders of its neighbours. */
    void onRefreshHoldZone(unsigned index);
    /** A city arrives there, or with any mode but 1 leaves. */
    void doTeleport(unsigned mode, unsigned index, const std::string& owner, int flag);
    void trebuchetAttack(ValueDict* params);

    // What pushes tell of the alliances' buildings
    void doAllianceArea(bool add, int tileIndex, bool isMine, bool isWarehouse,
                        WorldResourceType resourceType, const std::string& allianceId);
    void pushAddTower(bool add, int tileIndex, int count, const std::string& allianceId, bool isBanner,
                      const std::string& flag = {});
    /** Of a fortress, unless one of the flags names another kind. */
    void onRefreshAAreaBuilding(int tileIndex, AAreaState state, bool isSuperMine, bool isTower,
                                bool isWarehouse, bool isBanner);
    /** Takes the marks off the square round a fortress. */
    void resetAAreaInfo(int tileIndex, int range);
    void initTowerRange(int tileIndex, bool on);

    // Marches
    /** One frame of a march; true when it got a node. */
    bool updateMarchTarget(MarchInfo& march, double now, float seconds);
    /** Only while `m_needClearAll` is set. */
    void clearAllMarch();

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
    void addFavorite(const std::string& name, unsigned index, unsigned type);
    // These two work from the city too, where there is no map.
    static void afterCityMove(ValueDict* data);
    /** Starts placing an item on the map. */
    static void gotoAddWorldItems(int itemId);

    // Their answers
    void onAddFavoriteCallback(ValueDict* bookmark);
    /** With the city's new tile as a text. */
    void onCityMoveCallback(RefObject* point);
    void onMarchCallback(RefObject* result);

    DynamicTiledMap* m_map = nullptr;
    ZVViewport* m_viewPort = nullptr;
    Sprite* m_directionArrow = nullptr;      // points home
    SpriteBatch* m_attackBatch = nullptr;    // the arrows of marches, by march tag
    SpriteBatch* m_marchMarkBatch = nullptr; // the flags of marches that stay, by march tag
    Point m_selfViewPoint;                   // of the player's city
    bool m_needClearAll = false;             // the next area replaces all that is drawn
    bool m_isCrossMoving = false;            // the city is moving to another kingdom: taps are ignored

private:
    static void setInstance(WorldMapView* view);
    static void unsetInstance();
};
