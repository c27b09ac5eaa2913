#pragma once

#include "engine/base/RefObject.h"
#include "model/BigTileInfo.h"
#include "model/FunBuildInfo.h"
#include "model/TileInfo.h"

#include <map>
#include <string>
#include <utility>
#include <vector>

class ValueDict;

/**
 * What the city and the dragon valley have in common: the records of their buildings, how work on these ends,
 * the ground that they stand on, and their moves. A building's key is its type times 1000 and its slot.
 */
class BuildingController : public RefObject
{
public:
    // Notices
    static constexpr const char* unlockTile = "msg_unlock_tile"; // the slot or zone
    static constexpr const char* moveBuild = "msg_move_build";   // the slot as text, "-1" at the start
    static constexpr const char* cancelMoveBuild = "msg_cancel_build";
    static constexpr const char* cancelLastMoveBuild = "msg_cancel_last_move_build"; // the slot as text
    static constexpr const char* finishMoveBuild = "msg_finish_move_build"; // a dictionary of keys and slots

    // Records
    /** Asks for all of them anew. */
    virtual void getDataFromServer() = 0;
    /** Something went wrong: until the server has told how all stands, each request asks again. */
    void onCreateOrUpError();
    static int getBuildKey(int type, int slot) { return type * 1000 + slot; }
    /** Of the building that an entry from the server describes. */
    static int keyOf(const ValueDict* entry);
    /** An unknown key costs a log line and gives an empty record. */
    FunBuildInfo& getFunbuildById(int key);
    /** Null when there is none. */
    FunBuildInfo* getFunbuildById_2(int key);
    /** 1 when there is none yet. */
    int getMainCityLv();
    int getBuildNumByType(int type);
    bool isExistBuildByTypeLv(int type, int level);
    /** The types that may stand on a slot, separated by ";". */
    std::string getBuildByPos(int slot);
    // These give a key, or 0 when there is none. Among equals the lowest one counts.
    int getBuildIdByPos(int slot);
    /** The highest of a type. */
    int getMaxLvBuildByType(int type);
    /** The highest idle one without a boost. */
    int getCanBoostBuild(int type);
    /** The first that is under work. */
    int getUpRoCrtNum();

    // Work
    /** Whether the bag holds all items that the building costs. */
    static bool hasItems(const FunBuildInfo& building);
    /** Work that the server has not confirmed yet can't end: nobody knows what it brings. */
    bool awaitsReply(int key) const { return m_requests.contains(key); }
    /**
     * No reply is awaited any more. Work that the server never confirmed runs to the end of its time, where
     * nobody knows what it brings and the server is asked.
     */
    void endRequest(int key);
    void cancelBuildState(int key);
    void retCostCD(ValueDict* params);
    /** The level that the work on a building leads to. */
    void pushBuildQueue(ValueDict* data);
    FunBuildInfo* initSetUpBuildingInfo(ValueDict* data);
    void clearUpBuildingInfo(int key);
    /** False when the server has never confirmed it. */
    bool completeDestroy(int key);
    bool startFinish(int key);

    // What a building has made
    virtual int getOutPut(int key) = 0;
    virtual float getOutPutPerSecond(int key) = 0;

    // The ground
    /** The open zones, as the log-in data list them. */
    void initOpenTile(const std::string& zones);
    /** The gold for missing resources, and what the zone itself costs. */
    bool startOpenTile(int zone, int resourceGold, int gold = 0);
    /** A zone that opens before the player's eyes, once the scene is shown; 0 for none. */
    virtual int getDelayOpenTileID() { return 0; }

    // Moving a building
    void OpenMoveBuild();
    void SetMoveBuildPos(int slot);
    void CancelLastSetPos();
    void CancelMoveBuild();
    void StartMoveBuild(int gold);
    void EndMoveBuild(ValueDict* params, int from, int to);

    std::map<int, FunBuildInfo> m_nextLevels;       // of the buildings under work, by key
    std::map<int, TileInfo> m_tiles;                // by slot
    std::map<int, BigTileInfo> m_bigTiles;          // by zone
    std::map<int, std::string> m_positionBuildings; // the types that may stand on a slot
    bool m_moveMode = false;
    std::vector<int> m_movePositions;                     // chosen so far in the move mode, two at most
    std::map<std::string, FunBuildInfo> m_guideBuildings; // the tutorial's, by "type_slot_level"
    std::map<int, int> m_guideBuilt;                      // keys that the tutorial built without the server

protected:
    virtual std::map<int, FunBuildInfo>& records() const = 0;
    /** The slots, from a group of the tables. */
    void loadSlots(const char* group);
    /** In seconds, with the player's build speed. */
    static int getBuildTime(const FunBuildInfo& building);
    /** Uses up the items that the building costs, as far as there are any, and notes them for a refusal. */
    void payItems(const FunBuildInfo& building, int key);
    /** After a refusal, which ends the request. */
    void giveItemsBack(int key);
    void afterSending();
    /** The work has ended, and what it brings was never told. */
    void finishUnknown(FunBuildInfo& building);
    void unlockZone(int zone);
    /** What stands on two slots changes places, with its queue and its next level. */
    void swapPositions(int from, int to);

    using Items = std::vector<std::pair<int, int>>; // ids and counts
    std::map<int, Items> m_requests; // work that the server has not confirmed yet, and what it used up
    bool m_resynchronising = false;  // something went wrong, and the server has not told yet how all stands
};
