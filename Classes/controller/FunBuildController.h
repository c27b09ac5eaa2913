#pragma once

#include "engine/base/RefObject.h"
#include "model/BigTileInfo.h"
#include "model/DrillsInfo.h"
#include "model/FunBuildInfo.h"
#include "model/TileInfo.h"

#include <map>
#include <string>
#include <vector>

class ValueDict;

/** The buildings of the city: their records, work, output, tiles and moves. */
class FunBuildController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* showTimeBar = "msg_show_time_bar"; // the building key, as the next two
    static constexpr const char* removeState = "msg_remove_state";
    static constexpr const char* checkTime = "msg_check_time";
    static constexpr const char* unlockTile = "msg_unlock_tile"; // the slot or zone
    static constexpr const char* moveBuild = "msg_move_build";   // the position as text, "-1" at the start
    static constexpr const char* cancelMoveBuild = "msg_cancel_build";
    static constexpr const char* cancelLastMoveBuild = "msg_cancel_last_move_build"; // the position as text

    static FunBuildController* getInstance();
    static void purgeData();

    // Records
    void retDataFromServer(ValueDict* data);
    void getDataFromServer();
    void retSetData(ValueDict* params);
    void onCreateOrUpError();
    FunBuildInfo* initSetUpBuildingInfo(ValueDict* data);
    void buildUpSetData(ValueDict* data, std::map<int, FunBuildInfo>* buildings);
    void checkFreeTime(bool flag);
    static int getBuildKey(int itemId, int pos);
    /** The key must exist. */
    FunBuildInfo& getFunbuildById(int buildKey);
    /** Null when there is none. */
    FunBuildInfo* getFunbuildById_2(int buildKey);
    /** 1 when there is none yet. */
    int getMainCityLv();
    int getBuildNumByType(int type);
    int getBuildNumByTypeLevel(int type, int level);
    /** The key of the highest one; 0 when there is none. */
    int getMaxLvBuildByType(int type);
    int getCanUpgradeBuildByType(int type, int level);
    bool isExistBuildByTypeLv(int type, int level);
    int getUpRoCrtNum();
    std::string getBuildByPos(int pos);
    int getBuildIdByPos(int pos);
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
    void cancelBuildState(int buildKey);
    int getCanBoostBuild(int type);
    void endOpenFunBuild(ValueDict* params, int goldMode);
    void endUpFunBuild(ValueDict* params, int goldMode);
    void endDestroyBuild(ValueDict* params);
    void retCostCD(ValueDict* params);
    void pushBuildQueue(ValueDict* data);
    bool completeUpOrCreate(int buildKey, bool isCreate);
    bool completeDestroy(int buildKey);
    bool startFinish(int buildKey);
    void clearUpBuildingInfo(int buildKey);
    void updateDataAboutBuild(int buildKey);

    // Output
    int getOutPut(int buildKey);
    float getOutPutPerSecond(int buildKey);
    int getMaxOutPut(int buildKey);
    bool isFullOutPut(int buildKey);
    bool canShowOutPut(int buildKey);
    int getFullCostTime(int buildKey);
    bool canHavest(int buildKey);
    int getOutPutPreH(int buildKey);
    int getStrory(int buildKey);
    void updateAllOutPut();
    void addOutPut(int seconds);
    void updateResPreSed(float seconds);
    bool startGetFunBuildProduct(int buildKey);
    void endGetFunBuildProduct(ValueDict* params);
    void refreshResTime(ValueDict* params);
    /** 0 for all buildings. */
    void updateHavestPush(int buildKey);

    // Tiles and zones
    /** The open ones, as the log-in data list them. */
    void initOpenTile(const std::string& zones);
    bool startOpenTile(int zone, int resourceGold, int gold);
    void endOpenTile(ValueDict* params);
    void testOpenTile(int zone);
    bool bigTileOpen(int position);
    void initUnlockTileNumLimit();
    bool isTileInnerCity(int zone);
    bool isNumLimitTile(int zone);
    bool allInnerCityNumLimitTileUnlock();
    bool canUnlockInnerCityTile(int zone);
    int recommandUnLockTile();
    virtual int getDelayOpenTileID();
    virtual void setDelayOpenTileID(int zone);
    void startDelayOpenTile();
    void delayOpenTile(float seconds);
    void delayAddAllianceShip(float seconds);

    // Moving a building
    void OpenMoveBuild();
    void SetMoveBuildPos(int pos);
    void CancelLastSetPos();
    void CancelMoveBuild();
    void StartMoveBuild(int gold);
    void EndMoveBuild(ValueDict* params);

    // Drill grounds
    int getCurrDrillNums();
    int getCurrDrillNumsCanHaveSoldier();
    std::vector<FunBuildInfo> getCurDrillInfo(int type);
    std::vector<CurDrillsInfo> getCurMarchDrillsInfo();
    void updateCurMarchDrillsData(ValueDict* params);
    void setSchoolEff(ValueDict* effect);
    int getSchoolEffById(const std::string& uuid);

    // Paths, tips and the tutorial
    void initPosPath();
    int findBdRoPos();
    std::string orderBuild(const std::string& types);
    std::string getTalkTips();
    bool isFirstClickBuild(int id);
    void saveFirstClickBuild(int id);
    void onShowMarkLineNotice(RefObject* object);
    bool checkIsGuideBuild();
    void makeGuideBuildData(int type, int position, int value);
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

    /** The city's tables by position and by zone. */
    std::map<int, TileInfo> m_tiles;
    std::map<int, BigTileInfo> m_bigTiles;
    bool m_moveMode = false;
    int m_lastOpenTile = 0;
    /** Where the city scene was left; 99999 when it was not. */
    float m_cityZoom = 1;
    int m_cityX = 99999;
    int m_cityY = 99999;
    bool m_cityEntered = false;
    int m_gotoType = 0;
};
