#pragma once

#include "controller/BuildingController.h"
#include "engine/base/Geometry.h"
#include "model/DrillsInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/** The buildings of the city: their records, work, output and zones. */
class FunBuildController : public BuildingController
{
public:
    // Notices, without an object where none is named
    static constexpr const char* showTimeBar = "msg_show_time_bar"; // the building key, as the next two
    static constexpr const char* removeState = "msg_remove_state";
    static constexpr const char* checkTime = "msg_check_time";
    static constexpr const char* showEffect = "msg_build_function_effect"; // the building key
    static constexpr const char* openTileReward = "msg_opentile_reward";
    static constexpr const char* drillsUnlocked = "unlockDrills"; // the building key
    static constexpr const char* refreshSigns = "msg_refresh_sign_state";
    static constexpr const char* freeSoldiers = "msg.update.helperbtn.free.soldier";
    static constexpr const char* schoolEffectChange = "msg_school_eff_change"; // "uuid", "effect" and "time"

    /** Building types with rules of their own. */
    enum Type
    {
        mainCity = 400000,
        market = 401000,
        embassy = 402000,
        academy = 403000,
        depot = 404000,
        guardhouse = 405000,
        goldMine = 406000,
        hallOfWar = 407000,
        steelworks = 409000,
        militaryTent = 410000,
        hospital = 411000,
        quarry = 412000,
        lumberMill = 413000,
        ironMine = 414000,
        farm = 415000,
        trapWorkshop = 416000,
        watchTower = 417000,
        turret = 418000,
        wall = 419000,
        temple = 421000,
        barracks = 423000,
        stable = 424000,
        archeryRange = 425000,
        siegeWorkshop = 426000,
        drillGround = 427000,
        wishingWell = 428000,
        forge = 429000,
        workshop = 430000,
        hallOfSpirits = 440000
    };
    // Buildings of which there is one
    static constexpr int mainCityKey = 400000000;
    static constexpr int wallKey = 419000001;

    static FunBuildController* getInstance();
    /** The next `getInstance()` reads the tables anew. */
    static void purgeData();
    ~FunBuildController() override;

    // Records
    void retDataFromServer(ValueDict* data);
    void getDataFromServer() override;
    void retSetData(ValueDict* params);
    void buildUpSetData(ValueDict* data, std::map<int, FunBuildInfo>* buildings);
    void checkFreeTime(bool /*flag*/) {}
    static bool isOfType(int buildKey, int type) { return buildKey / 1000 == type; }
    int getBuildNumByTypeLevel(int type, int level);
    /** The key of the highest one below that level, or of all when it is 0; 0 when there is none. */
    int getCanUpgradeBuildByType(int type, int level);
    std::string getBuildUuidByPos(int pos);
    /** -1 for an empty slot. */
    int getBuildStateByPos(int pos);
    std::string getBuildItemIdByPos(int pos);

    // Work. Each start answers whether the request was sent.
    bool startOpenFunBuild(int itemId, int pos, int gold, bool resourcesOnly, int rentSeconds, int rentGold);
    void onYesRent();
    bool startUpFunBuild(int buildKey, int gold, bool resourcesOnly, int upStar);
    bool startDestroyBuild(int buildKey);
    /**
     * Speeds up with items, with gold when the item is empty, or finishes for nothing when the gold is 0 too.
     */
    bool costCD(int buildKey, const std::string& itemId, int gold, int count = 0);
    /** The item has been taken from the stock already; without one it costs gold. */
    void startBoost(FunBuildInfo& building, const std::string& itemUuid);
    // Replies. The key is that of the request.
    void endOpenFunBuild(ValueDict* params, int goldMode, int buildKey = 0);
    void endUpFunBuild(ValueDict* params, int goldMode, int buildKey = 0);
    void endDestroyBuild(ValueDict* params, int buildKey);
    bool completeUpOrCreate(int buildKey, bool isCreate);
    void updateDataAboutBuild(int buildKey);

    // Output
    int getOutPut(int buildKey) override;
    float getOutPutPerSecond(int buildKey) override;
    int getMaxOutPut(int buildKey);
    bool isFullOutPut(int buildKey);
    bool canShowOutPut(int buildKey);
    int getFullCostTime(int buildKey);
    bool canHavest(int buildKey);
    int getOutPutPreH(int /*buildKey*/) { return 0; }
    int getStrory(int /*buildKey*/) { return 0; }
    void updateAllOutPut();
    void addOutPut(int seconds);
    void updateResPreSed(float seconds);
    bool startGetFunBuildProduct(int buildKey);
    void endGetFunBuildProduct(ValueDict* params, int buildKey);
    void refreshResTime(ValueDict* params);
    /** 0 for all buildings. */
    void updateHavestPush(int buildKey);

    // Zones
    void endOpenTile(ValueDict* params, int zone);
    /** Without the server. */
    void testOpenTile(int zone);
    /** Also true for a position that belongs to no table. */
    bool bigTileOpen(int position);
    void initUnlockTileNumLimit();
    bool isTileInnerCity(int zone);
    bool isNumLimitTile(int zone);
    bool allInnerCityNumLimitTileUnlock();
    /** Tells the player why not. */
    bool canUnlockInnerCityTile(int zone);
    /** The zone to open next, or -1. */
    int recommandUnLockTile();
    int getDelayOpenTileID() override { return m_delayedTile; }
    virtual void setDelayOpenTileID(int zone) { m_delayedTile = zone; }
    void startDelayOpenTile();
    void delayOpenTile(float seconds);
    void delayAddAllianceShip(float seconds);

    // Drill grounds
    /** The unlocked ones: so many marches can be out at once. */
    int getCurrDrillNums();
    /** Those of them whose troops are at home. */
    int getCurrDrillNumsCanHaveSoldier();
    std::vector<FunBuildInfo> getCurDrillInfo(int type);
    std::vector<CurDrillsInfo> getCurMarchDrillsInfo();
    void updateCurMarchDrillsData(ValueDict* params);
    void setSchoolEff(ValueDict* effect);
    /** 0 when it has none or its time is over. */
    int getSchoolEffById(const std::string& uuid);

    // Paths, tips and the tutorial
    void initPosPath();
    /** 0 when barracks stand, else the key of those that are being built, else a free slot for them. */
    int findBdRoPos();
    std::string orderBuild(const std::string& types);
    std::string getTalkTips();
    bool isFirstClickBuild(int id);
    void saveFirstClickBuild(int id);
    void onShowMarkLineNotice(RefObject* object);
    bool checkIsGuideBuild();
    /** Answers a construction of the tutorial in the server's place. */
    void makeGuideBuildData(int type, int position, int value);
    /** What the server would say to a construction of two seconds. */
    static ValueDict* makeGuideReply(const FunBuildInfo& building, int queueType);
    /** To the building that keeps the builders busy. */
    void onYesGoto();

    // The values "k1" to "k9" of the configuration group "building_base".
    int m_showOutPutPercent = 0; // of the most, from which output is shown
    int m_trainBase = 0;
    int m_ironOpenLv = 0; // of the main city
    int m_stoneOpenLv = 0;
    int m_marchBase = 0;
    int m_buttonRingTime = 0;
    int m_boostPercent = 0;
    int m_rentTime = 0; // seconds of one unit of renting a build queue
    int m_rentGold = 0; // its price

    /** What was made since the last "city_resources_update". */
    int m_woodMade = 0;
    int m_stoneMade = 0;
    int m_ironMade = 0;
    int m_foodMade = 0;

    int m_lastOpenTile = 0;
    /** Where the city scene was left; 99999 when it was not. */
    int m_lastCityX = 99999;
    int m_lastCityY = 99999;
    bool m_cityEntered = false;
    int m_gotoType = 0;

    std::vector<std::string> m_talkTips[6]; // ids by type
    std::map<int, int> m_constructions;     // the type last begun on each slot
    int m_newBuildType = 0;                 // the type last begun
    int m_promptQueue = 0;                  // the build queue that was to end first when all were busy

    // Where soldiers walk and stand in the city. The city scene fills the two maps of numbers.
    using Path = std::vector<Point>;
    static constexpr int drillGroundCount = 5;
    /** By slot; from the barracks also to each drill ground, by the slot and 10 times the ground. */
    std::map<int, Path> m_walkingPaths;
    std::map<int, std::vector<int>> m_pathDepths; // by slot, for each point of its path; the last one stays
    Path m_drillSpots;                            // three rows of three places on each ground
    std::map<int, int> m_spotOfKind;              // the drill spot of a troop kind
    std::map<int, int> m_soldiersShown;           // by barracks type, for the size of its column
    std::map<int, Path> m_gateLanes;              // 0 to 7; each ends at the gate
    int m_lastArrivedGroup = 0;                   // the lane of the column that came through the gate last

    /** What the city makes in a second; the upkeep is below 0. */
    struct Output
    {
        double wood = 0;
        double food = 0;
        double foodUpkeep = 0;
        double stone = 0;
        double iron = 0;
        double silver = 0;
    };
    Output m_output;
    /** What the city makes in an hour, without bonuses. */
    struct HourlyOutput
    {
        double wood = 0;
        double stone = 0;
        double iron = 0;
        double food = 0;
        double silver = 0;
    };
    HourlyOutput m_hourlyOutput;

private:
    FunBuildController();
    std::map<int, FunBuildInfo>& records() const override;
    void loadTables();

    // Records
    void refreshRecord(FunBuildInfo& building, ValueDict* data);
    static void releaseQueue(int buildKey);
    static void holdQueue(const FunBuildInfo& building);

    // Requests
    bool isSettled(FunBuildInfo& building);
    void beginConstruction(FunBuildInfo building, int pos, int time);
    void offerRent(const FunBuildInfo& building, int time, int seconds, int gold);

    // Replies and ends
    bool isRefused(const ValueDict* params, int buildKey);
    void takeBackWork(int buildKey);

    int m_rentSeconds = 0; // of the offer that the player sees
    int m_harvestFullTime = 0;
    int m_delayedTile = 0;
};
