#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"
#include "model/DrillsInfo.h"
#include "model/MapType.h"
#include "model/MarchInfo.h"
#include "model/WorldActivityInfo.h"

#include <map>
#include <string>
#include <thread>
#include <vector>

class ValueArray;
class ValueDict;

/**
 * The world map's model: tiles, marches, kingdoms and the world clock. A tile's index is 1 + x + y * width; 0
 * is none.
 */
class WorldController : public RefObject
{
public:
    /** A notice without an object. */
    static constexpr const char* staminaChange = "msg_currentStamine";

    static WorldController* getInstance();
    /** When one of the world's events opens, starts and ends. */
    void updateWorldActivityTime(ValueDict* params);
    /** Asks for what the march has brought home. */
    void updateTroop(const std::string& marchUuid);
    void purge();
    void update(float seconds) override;
    virtual bool getisAsyEnd();
    virtual void setisAsyEnd(bool ended);

    // The world clock, in milliseconds
    double getTime();
    void resetTime(double serverMs);
    int getMarchTag();

    // Maps and tiles. A width of -1 is that of the current map.
    static MapType getMapTypeByDefault();
    void enterMap(MapType type);
    void enterMap(MapType type, int width, int height);
    int getMapXByType(MapType type);
    int getMapYByType(MapType type);
    static int getIndexByPoint(const Point& point, int width = -1, int height = -1);
    static Point getPointByIndex(unsigned index, int width = -1, int height = -1);
    Point getPointByMapTypeAndIndex(unsigned index, MapType type);
    bool isInMap(int x, int y, int width = -1, int height = -1);
    bool isInMap(const Point& point, int width = -1, int height = -1);
    /** Whether that kind covers 2 x 2 tiles. */
    bool isFourGrid(int type);
    bool isInFresherForbidenArea(int index, bool skip);

    // Kingdoms
    void initServerMapPos();
    void getServerList();
    bool isInSelfServer(int serverId);

    // Marches
    /** A server of -1 is the player's own. */
    void initMarchInfo(ValueArray* marches, int serverId);
    void clearMarchInfo();
    void doWhenBackToGame(ValueArray* marches, bool loggingOut);
    void doResumeForGLSource(float seconds);
    void removeAllQueue();
    std::vector<CurMarchTroopsInfo> getCurMarchTroopsInfo();
    int getMaxMarchCount();
    int getCurrentMarchCount();
    bool isHavingDragon(const MarchInfo& march);
    /** Where the line of a march meets the outline of its target; -1 is the outline itself. */
    Point getCrossPointAtCity(MarchInfo& march, float scale);
    std::string dragonDynamicResUrl(MarchInfo& march, const std::string& extension);
    bool dragonDynamicIsExit(MarchInfo& march, const std::string& extension);

    // Treasure maps and exploration
    void initTreasureInfo(ValueArray* list);
    void clearTreasureInfo();
    void addMonsetResearchInfo(ValueDict* report, bool notify);

    int mapWidth = 0;
    int mapHeight = 0;
    MapType currentMapType = MapType::none;
    Point selfCityPoint;
    std::map<std::string, MarchInfo> marchInfo; // by uuid
    std::vector<CurMarchTroopsInfo> curMarchTroops;
    std::thread::id mainThreadId;
    bool isTimeReady = false;
    double timeOffset = 0; // milliseconds by which the server's clock is ahead of the device's
    int currentStamina = -1;
    double lastStaminaTime = -1;
    int openTileAfterLoad = -1; // its popup opens once the map is there
    int maxMonsterLevelKilled = 0;
    bool isCrossOpen = false;
    bool isInWorld = false;
    bool isQueueRefreshPending = false;
    bool isMonsterSearchPending = false; // keeps the map's introduction away
    bool isGotoWorldPending = false;
    bool activityCheckPending = true;
    std::map<std::string, int> resTileSettings; // "k1" to "k8"
    std::map<WorldActivityType, WorldActivityInfo> worldActivities;
    /** Where the map was left. */
    Point currentViewPoint;

    /** Tuning values of alliance territory. */
    int territoryPrice = 0;
    int towerRange = 0;
    int bannerPrice = 0;
};
