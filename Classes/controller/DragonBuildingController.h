#pragma once

#include "controller/BuildingController.h"
#include "model/QueueInfo.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

class ValueDict;

/**
 * The buildings of the dragon valley, in `GlobalData::dragonBuildingMap`. Their states and the notices of
 * work are those of the city; unlike there, work costs no resources.
 */
class DragonBuildingController : public BuildingController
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
    void getDataFromServer() override {}
    void refreshResTime(ValueDict* data);
    /** Null when there is none. */
    static FunBuildInfo* findBuilding(int key);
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
    /** The server has granted that: the work ends then. */
    void confirmSpeedUp(int key, double end);
    /** The server has refused that: the work runs on as long as before. */
    void resumeWork(int key);
    void checkFreeTime(bool force);
    // Replies. A refusal names no building, so the key is that of the request.
    void endOpenFunBuild(ValueDict* params, int goldMode, int requestKey = 0);
    void endUpFunBuild(ValueDict* params, int goldMode, int requestKey = 0);
    void endDestroyBuild(ValueDict* params, int key);
    // When the time is over
    bool completeUpOrCreate(int key, bool isCreate);

    // Output. The valley yields only while a boost runs.
    int getOutPut(int key) override;
    int getMaxOutPut(int key);
    float getOutPutPerSecond(int key) override;
    int getOutPutPreH(int key);
    bool isFullOutPut(int key);
    bool canShowOutPut(int key);
    /** Without a steady output there is no time at which it is full. */
    int getFullCostTime(int /*key*/) { return 0; }
    int getStrory(int /*key*/) { return 0; }
    bool canHavest(int key);
    void updateAllOutPut() {}
    bool startGetFunBuildProduct(int key, int product);
    void endGetFunBuildProduct(ValueDict* params);
    bool startPlantFood(int key, int food);
    void endPlantFood(ValueDict* /*params*/) {}

    // Zones
    void endOpenTile(ValueDict* params, int tileId);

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

    int m_boostPercent = 100;    // of the output per hour
    int m_showOutPutPercent = 0; // of the most, from which output is shown

    /** Where the scene was left; 99999 when it was not. */
    int m_lastValleyX = 99999;
    int m_lastValleyY = 99999;
    bool m_valleyEntered = false;

    struct Animals
    {
        int count = 0;
        std::vector<int> spots;
    };
    Animals m_bigAnimals;
    Animals m_smallAnimals;
    std::vector<int> m_freeSpots;
    int m_nextAnimalTime = 0; // in world seconds

private:
    DragonBuildingController();
    std::map<int, FunBuildInfo>& records() const override;

    // The tick
    void advance(int key, FunBuildInfo& building);
    void endWork(int key, bool isCreate, bool byTime);
    bool mustLeave(int key, const FunBuildInfo& building);

    // Work
    void beginWork(const FunBuildInfo& building, int qid, bool showsTime);
    void takeWork(ValueDict* params, int goldMode, int requestKey, bool isCreate);
    void refuseWork(int key, bool isCreate);
    bool payWork(const FunBuildInfo& building, int key, int qid, int gold);
    /** Work as the server knows it, while orders to speed it up wait for their answers. */
    std::map<int, std::pair<FunBuildInfo, QueueInfo>> m_spedUp;

    void growTo(Animals& animals, int count);
};
