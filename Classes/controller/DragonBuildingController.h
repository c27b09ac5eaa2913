#pragma once

#include "engine/base/RefObject.h"
#include "model/BigTileInfo.h"
#include "model/FunBuildInfo.h"
#include "model/TileInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/**
 * The buildings of the dragon valley, in `GlobalData::dragonBuildingMap`. A building's key is its type times
 * 1000 and its slot. Records, states and the notices of work and moves are those of the city; unlike there,
 * work costs no resources.
 */
class DragonBuildingController : public RefObject
{
public:
    // The tick's notices, each with the building key
    static constexpr const char* builtAtOnce = "DS_INIT_DIRECT_CHANGE";
    static constexpr const char* workGoesOn = "DS_BUILD_SETTIME";
    static constexpr const char* standsIdle = "DS_FUN_BUILD_NORMAL_ING";
    static constexpr const char* constructionBegun = "DS_FUN_BUILD_INIT_END";
    static constexpr const char* constructionEnded = "DS_FUN_BUILD_CHANGE_END";
    static constexpr const char* upgradeEnded = "DS_FUN_BUILD_UPING_END_END";
    static constexpr const char* canShowState = "DS_FUN_BUILD_CANSHOWSTATE";
    static constexpr const char* leavesSlot = "DS_CREATE_BUILD_HAS_ERROR"; // its record goes right after
    static constexpr const char* upgradeVoid = "DS_FUN_BUILD_UPING_ERROR_END";
    static constexpr const char* wasRefreshed = "DS_FUN_BUILD_NORMAL_ERROR_END";
    static constexpr const char* wasCancelled = "DS_FUN_BUILD_CANCEL_OTH_END";

    enum Type
    {
        hatchery = 450000,
        eggWorkshop = 451000,
        foodField = 452000,
        firstLair = 453000, // the seven up to the last one share a limit
        lastLair = 459000
    };
    enum Product
    {
        dragonFood = 0,
        dragonGold = 1
    };

    static DragonBuildingController* getInstance();
    static void purgeData();
    /** Each second: leads each building from one state to the next. */
    void updatePreSed(float seconds);

    // Records
    void retDataFromServer(ValueDict* data);
    void retSetData(ValueDict* data);
    /** The server has no such request for the valley: the next log-in tells how it stands. */
    void getDataFromServer() {}
    void onCreateOrUpError();
    void refreshResTime(ValueDict* data);
    static int getBuildKey(int type, int slot) { return type * 1000 + slot; }
    /** Null when there is none. */
    static FunBuildInfo* findBuilding(int key);
    /** An unknown key costs a log line and gives an empty record. */
    FunBuildInfo& getFunbuildById(int key);
    /** The types that may stand on a slot, separated by ";". */
    std::string getBuildByPos(int slot);
    /** A key, or 0, as the next three. */
    int getBuildIdByPos(int slot);
    int getMaxLvBuildByType(int type);
    int getUpRoCrtNum();
    int getCanBoostBuild(int type);
    int getBuildNumByType(int type);
    bool isExistBuildByTypeLv(int type, int level);
    int getMainCityLv();

    // What buildings become when their work ends
    void pushBuildQueue(ValueDict* queue);
    void initSetUpBuildingInfo(ValueDict* data);
    void clearUpBuildingInfo(int key);
    void synTimeQueueToBuild(int /*key*/) {}
    void updateGeneralData(int /*key*/) {}
    void updateDataAboutBuild(int /*key*/) { updateAllOutPut(); }

    // Limits. 0 is none.
    int getLimitNum(int type);
    /** How many stand of all the types that share this one's limit. */
    int getCurTotalNum(int type);
    bool bReachLimit(int type);
    void updateLimitNum();
    /** Those that can be built now, then those at their limit, then the locked ones. */
    std::string orderBuild(const std::string& typeList);

    // Work. Each start answers whether the request was sent.
    bool startOpenFunBuild(int type, int slot, int gold, bool goldForMaterials);
    bool startUpFunBuild(int key, int gold, bool goldForMaterials);
    bool startDestroyBuild(int key);
    /** Speeds up with an item, with gold when the item is empty, or for nothing when the gold is 0 too. */
    bool costCD(int key, const std::string& itemId, int gold);
    void cancelBuildState(int key);
    void checkFreeTime(bool force);
    // Replies. A refusal names no building, so the key is that of the request.
    void endOpenFunBuild(ValueDict* params, int goldMode, int requestKey = 0);
    void endUpFunBuild(ValueDict* params, int goldMode, int requestKey = 0);
    void endDestroyBuild(ValueDict* params, int key);
    void retCostCD(ValueDict* params);
    // When the time is over
    bool completeUpOrCreate(int key, bool isCreate);
    bool completeDestroy(int key);
    bool startFinish(int key);

    // Output. The valley yields only while a boost runs.
    int getOutPut(int key);
    int getMaxOutPut(int key);
    float getOutPutPerSecond(int key);
    int getOutPutPreH(int key);
    bool isFullOutPut(int key);
    bool canShowOutPut(int key);
    /** Without a steady output there is no time at which it is full. */
    int getFullCostTime(int /*key*/) { return 0; }
    int getStrory(int /*key*/) { return 0; }
    bool canHavest(int key);
    void updateAllOutPut() {}
    void addOutPut(int seconds);
    bool startGetFunBuildProduct(int key, int product);
    void endGetFunBuildProduct(ValueDict* params);
    bool startPlantFood(int key, int food);
    void endPlantFood(ValueDict* /*params*/) {}

    // Zones
    void initOpenTile(const std::string& ids);
    bool startOpenTile(int tileId, int gold);
    void endOpenTile(ValueDict* params, int tileId);

    // Moving a building
    void OpenMoveBuild();
    void SetMoveBuildPos(int slot);
    void CancelLastSetPos();
    void CancelMoveBuild();
    void StartMoveBuild(int gold);
    void EndMoveBuild(ValueDict* params);

    // Wild animals
    void initAnimalData(ValueDict* data);
    void addAnimalData(ValueDict* data);
    void killAnimalByPos(int spot);
    void retKillAnimal(ValueDict* /*params*/, int /*spot*/) {}
    void postRefreashAnimal();

    // The tutorial
    bool checkIsGuideBuild();
    /** Answers a construction in the server's place. */
    void makeGuideBuildData(int type, int slot, int level);

    std::map<int, FunBuildInfo> m_nextLevels; // of the buildings under work, by key
    std::map<int, TileInfo> m_tiles;          // by slot
    std::map<int, BigTileInfo> m_bigTiles;
    int m_boostPercent = 100;    // of the output per hour
    int m_showOutPutPercent = 0; // of the most, from which output is shown

    /** Where the scene was left; 99999 when it was not. */
    float m_valleyZoom = 1;
    int m_lastValleyX = 99999;
    int m_lastValleyY = 99999;
    bool m_valleyEntered = false;

    bool m_moveMode = false;
    std::vector<int> m_movePositions; // chosen so far

    struct Animals
    {
        int count = 0;
        std::vector<int> spots;
    };
    Animals m_bigAnimals;
    Animals m_smallAnimals;
    std::vector<int> m_freeSpots;
    int m_nextAnimalTime = 0; // in world seconds

    std::map<std::string, FunBuildInfo> m_guideBuildings; // those to come, by "type_slot_level"
    std::map<int, int> m_guideBuilt;                      // keys that the tutorial built without the server

private:
    DragonBuildingController();

    // The tick
    void advance(int key, FunBuildInfo& building);
    void endWork(int key, bool isCreate, bool byTime);
    bool mustLeave(int key, const FunBuildInfo& building);

    // Work
    void beginWork(const FunBuildInfo& building, int qid, bool showsTime);
    void takeWork(ValueDict* params, int goldMode, int requestKey, bool isCreate);
    void refuseWork(int key, bool isCreate);
    void finishUnknown(FunBuildInfo& building);
    void afterSending();

    void growTo(Animals& animals, int count);

    std::map<int, std::string> m_positionBuildings;
    bool m_resynchronising = false; // an operation went wrong
};
