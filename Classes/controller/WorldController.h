#pragma once

#include "model/MapType.h"
#include "model/WorldData.h"

#include <string>
#include <thread>
#include <vector>

class BoxedValue;
class JsonItem;
class ValueDict;

/**
 * The model of the world map: tiles, marches, kingdoms and the world clock. It lives as long as the process
 * and works in every scene; what it holds for the account is in `WorldData`. GL thread only.
 *
 * A tile's index is 1 + x + y * width; 0 is none. An object of 2 x 2 tiles is kept under the one with the
 * largest x and y. In view units a tile is a diamond of 256 x 128.
 */
class WorldController : public RefObject, public WorldData
{
public:
    // Notices; without an object unless one is named
    static constexpr const char* staminaChange = "msg_currentStamine";
    static constexpr const char* troopsBack = "msg_troops_back";
    static constexpr const char* marchUpdate = "msg_march_update";     // the march's uuid
    static constexpr const char* monsterUpdate = "msg_monster_update"; // the camp's index
    static constexpr const char* favoriteAdded = "world_favo_add";
    static constexpr const char* serverListBack = "serverListBack"; // the reply's data
    static constexpr const char* treasureChange = "msg.treasure.map.info.change";
    static constexpr const char* explorationChange = "world_monster_research_change"; // the new result

    static constexpr Size tileSize = {256, 128};
    static constexpr int kingdomSide = 1201;
    /** The throne stands here, in the middle of a square zone where marches go at another pace. */
    static constexpr Point centreTile = {600, 600};
    static constexpr int centreZoneSide = 53;

    static WorldController* getInstance();
    /** At a log-out. */
    static void purgeData();
    /** When the map is left: the tiles go, and all marches but the player's and the rallies that they are in.
     */
    void purge();
    /** Moves and ends marches, gives stamina back and announces the fight for the throne. */
    void update(float seconds) override;
    bool getisAsyEnd() const { return isAsyEnd; }
    void setisAsyEnd(bool ended) { isAsyEnd = ended; }

    // The world clock: the server's, in milliseconds and without its time zone
    double getTime() const;
    void resetTime(double serverMs);

    // Timed activities; the server tells their times in seconds
    void updateWorldActivityTime(const ValueDict* params);
    void updateWorldActivityTime(const JsonItem* times, WorldActivityType type);
    void updateWorldActivityTime(WorldActivityType type, double open, double start, double end);
    WorldActivityState getKingActivityStateByType(WorldActivityType type) const;
    /** Of times in milliseconds. */
    WorldActivityState getKingActivityState(double open, double start, double end) const;

    // Maps and their tiles. A width of -1 means the current map.
    static MapType getMapTypeByDefault();
    void enterMap(MapType type);
    void enterMap(MapType type, int width, int height);
    static int getMapXByType(MapType type);
    static int getMapYByType(MapType type);
    /** 0 off the map. */
    static int getIndexByPoint(const Point& point, int width = -1, int height = -1);
    /** (1, 1) off the map. */
    static Point getPointByIndex(unsigned index, int width = -1, int height = -1);
    static Point getPointByMapTypeAndIndex(unsigned index, MapType type);
    static bool isInMap(int x, int y, int width = -1, int height = -1);
    static bool isInMap(const Point& point, int width = -1, int height = -1);
    static bool isInCentreZone(const Point& point);
    /** The neighbours across its edges that are on the map. */
    std::vector<int> getCitySurroundIndex(int index) const;
    /** Whether that kind covers 2 x 2 tiles. */
    static bool isFourGrid(WorldCityType type);

    // Distances in tiles, between the nearest tiles of two objects; with one object, from the player's city
    static double getDistance(const Point& a, const Point& b, bool aIsFour, bool bIsFour, bool bIsThrone);
    double getDistance(const Point& point, bool isFour, bool isThrone) const;
    static double getDistance(const WorldCityInfo& a, const WorldCityInfo& b);
    double getDistance(const WorldCityInfo& tile) const;

    // The grid of kingdoms, of which 3 x 3 blocks are in view
    void initServerMapPos();
    static bool isInSelfServer(int serverId);
    /** (0, 0) for one that the table lacks. */
    static Point getServerPosById(int serverId);
    /** 0 where there is none. */
    static int getServerIdByServerPoint(const Point& cell);
    /** The step to neighbour 1 to 8, clockwise from (0, 1); none for another number. */
    static Point getChangePointByTypeNum(int direction);
    /** The kingdom in slot 0 to 7, clockwise from (-1, 0); 0 where there is none. */
    static int getRoundServer(int serverId, int slot);
    /** The origin of the kingdom in that cell, with the kingdom on show in the middle block. */
    Point getServerViewPosByPos(const Point& cell) const;
    /** That many cells in view units: of whole blocks when wide, else of the maps without their margins. */
    Point getChangeViewPosByServerPos(const Point& offset, bool wide) const;

    // What is on a tile
    /** Null when it is not loaded. */
    WorldCityInfo* findTile(unsigned index);
    /** Size is the city's side in tiles. */
    bool isCityCanSettle(unsigned index, int size);
    /** Whether a city there is too near to the throne for a newcomer; never, with `skip`. */
    static bool isInFresherForbidenArea(int index, bool skip);
    static bool isSelfThrone(const WorldCityInfo& tile);
    static bool isSelfTrebuchet(const WorldCityInfo& tile);
    /** How the report of cleared fog names and shows a tile; empty for other kinds. */
    static std::string getLangueByCityType(const WorldCityInfo& tile);
    static std::string getCityIconByCityType(const WorldCityInfo& tile);
    /** Closes the tiles round the throne, given as "[1,2,3]". */
    void resetNineCityType(const BoxedValue* indexes);
    /** The player has left the alliance: its zones and those that the player was taking are free. */
    void cleanMyZoneInfo();
    void refreshAllianceZoneFightingCount(float seconds);
    /** Asks again for the tiles on the screen; nothing without a map. */
    static void reloadVisibleArea();
    /** The player's city stands there now, and who heads for its old place threatens him no more. */
    void moveOwnCity(int index);

    // Marches
    /** Adds those that are new and updates the others. A server of -1 is the player's own. */
    void initMarchInfo(const ValueArray* marches, int serverId);
    /** Null when it is not known. */
    MarchInfo* findMarch(const std::string& uuid);
    /** The next one. */
    int getMarchTag() { return marchTagCounter++; }
    /** Turns it home when its work is done; true when it has ended. */
    bool checkOverTimeMarch(MarchInfo& march, float seconds);
    /** An own march no longer stays on its tile. */
    void releaseTileOf(const std::string& marchUuid);
    /** Of two text ids, the second with the name filled in. */
    static void showMarchHint(const char* title, const char* body, const std::string& name,
                              bool centred = true);
    void clearMarchInfo();
    /** Forgets all marches and their queues, and takes these in their place. */
    void doWhenBackToGame(const ValueArray* marches, bool loggingOut);
    /** Draws the map anew, with what the server says now. */
    void refreshMapAfterReturn();
    void doResumeForGLSource(float seconds);
    void removeAllQueue();
    /** The tutorial's three marches into the city. */
    void addGuideData();
    /** Ten more made-up marches, for trying the map. */
    void addTestData();

    // Sending troops, and their return
    static int getMaxMarchCount();
    int getCurrentMarchCount() const;
    /** The choice of troops, which gets the arguments, or else the alert that all are out. */
    void openMarchDeploy(unsigned targetIndex, unsigned ownerFlag, int soldierCap = 0,
                         MarchMethodType method = MarchMethodType::undecided, int rallyOption = -1,
                         const std::string& teamUuid = {}, WorldCityType targetHint = WorldCityType::empty,
                         float timeFactor = 1);
    void showMarchAlert(int maxCount);
    void startVIPGuide();
    /** Asks for what the march has brought home. */
    void updateTroop(const std::string& marchUuid);
    void onTroopBack(RefObject* result);
    /** Tells whether the troops of one drill ground are out. */
    void updateMarchInfo(const ValueDict* entry);
    std::vector<CurMarchTroopsInfo> getCurMarchTroopsInfo() const { return curMarchTroops; }
    /** Whether an own march is at a monster camp. */
    bool isHasMonsterAttackMarch();

    // How long a march of the chosen troops takes, in milliseconds
    double getMarchTime(int from, int to, WorldCityType targetKind, MarchMethodType method,
                        bool targetIsFourGrid, bool targetIsThrone);
    double getMarchTime(const MarchInfo& march);
    /** Of one leg of that many tiles. */
    double getMarchTime(int from, int to, double distance, WorldCityType targetKind, MarchMethodType method,
                        float factor);
    static int getWalkTime(float distance);
    /** Of the slowest kind of soldiers that the player knows. */
    static int getMinSpeed();
    /** What the holder of a tile's zone adds to marching there and to gathering; 0.1 is 10%. */
    double getHoldZoneMarchEffByTargetIndex(int index);
    double getHoldZoneResEffByTargetIndex(int index);

    // The line of a march on the map on the screen, in view units
    /** The start, the points where the line crosses the outline of the centre zone, and the end. */
    static std::vector<Point> getCrossPointAtRelicGround(const Point& start, const Point& end);
    /** Where it meets the outline of its target, or with a scale above 0 one of that size; else (-1, -1). */
    static Point getCrossPointAtCity(const MarchInfo& march, float scale);
    /** Whence it comes, in eighths of a turn counter-clockwise from the right. */
    static int getArmyDirectionByInfo(const MarchInfo& march);

    // The pictures of a march's commander and dragon
    static bool isHavingDragon(const MarchInfo& march);
    /** The dragon's row in the tables. */
    static std::string getDragonConfig(const MarchInfo& march);
    /** Whether the dragon is a skeleton that is downloaded. */
    static bool dragonResIsDynamic(const MarchInfo& march);
    /** Empty for one that is not. */
    static std::string dragonDynamicResUrl(const MarchInfo& march, const char* extension);
    static bool dragonDynamicIsExit(const MarchInfo& march, const char* extension);
    /** Appends the sheets that it needs, as far as they exist. */
    static void getMarchRes(const MarchInfo& march, std::vector<std::string>& sheets);
    void checkAndLoadMarchRes(const MarchInfo& march);
    void clearMarchRes();

    // Stamina
    bool canAttackMonster(const std::string& monsterId) const;
    /** What the wild monster on that tile costs; 0 without one. */
    int getMonsterUsePower(int index);
    void resetStaime(int value, double time);
    /** From the server's "stamina" and "lastStaminaTime". */
    void resetStaime(const ValueDict* data);
    void autoAddStamine();
    /** In seconds; INT_MAX while none comes back. */
    int getStatmineIntervalTime();

    // Bookmarks
    static double getFavoriteKey(int index, int server);
    /** Asks for them while there are none. */
    void initFavoriteInfo();
    void onFavoriteInfoCallback(RefObject* result);
    /** From the server's keys; it replaces one of the same tile and kingdom. */
    void storeFavorite(const ValueDict* data, bool isNew);
    bool isInFavorite(const WorldCityInfo& tile, int server);

    // The list of kingdoms
    /** Asks for it. */
    void getServerList();
    void parseServerList(RefObject* params);

    // Treasure maps
    void initTreasureInfo(const ValueArray* list);
    void addTreasureInfo(const ValueDict* data);
    void removeTreasureInfo(const std::string& uuid);
    void clearTreasureInfo();
    int getTreasureInfoCount() const;
    /** Appends those of that colour. */
    void getTreasureList(int colour, std::vector<TreasureInfo>& list) const;
    bool inTreasureArea(const Point& point) const;
    void sendGetTreasureCMD(int itemId);
    void speedupTreasureMap(const std::string& marchUuid);

    // The exploration of a monster camp
    void addMonsetResearchInfo(const ValueDict* report, bool notify);
    /** Its results are asked for again when they are next shown. */
    void clearDetail();

    // The current map
    MapType currentMapType = MapType::none;
    bool isNormalMap = false;
    int mapWidth = 0;
    int mapHeight = 0;
    int tileCount = 0;
    int mapViewWidth = 0;
    int mapViewHeight = 0;
    float worldScale = 1; // its zoom, from one visit to the next
    int gotoX = -1;       // what was last typed to go to
    int gotoY = -1;
    int gotoServerId = -1;

    // The grid of kingdoms; sizes and points in view units
    int serverGridColumns = 0;
    int serverGridRows = 0;
    int serverMapWidth = 0;
    int serverMapHeight = 0;
    Point serverMapOrigin;
    Point serverMapCenter;

    std::thread::id mainThreadId;
    double timeOffset = 0; // milliseconds by which the server's clock is ahead of the device's
    int marchTagCounter = 1;
    CCSafeObject<ValueDict> loadedMarchRes; // the sheets, by their paths

private:
    WorldController();
    ~WorldController() override;
    void initCityInfo();

    void updateMarches(float seconds);
    bool isCarriedByRally(const MarchInfo& march);
    void checkThroneActivity();
    void readMarch(const ValueDict* data, int serverId);
};
