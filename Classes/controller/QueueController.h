#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/RefObject.h"

#include <map>
#include <string>
#include <vector>

class FunBuildInfo;
class QueueInfo;
class ValueDict;
class WaitInterface;

/** The work queues: building, training, healing, research, forging and marches. */
class QueueController : public RefObject
{
public:
    static constexpr int noQueue = 0x7fff; // the qid of none

    // Notices, without an object where none is named
    static constexpr const char* queueAdd = "msg_queue_add";
    static constexpr const char* queueRemove = "msg_queue_remove"; // the qid
    static constexpr const char* queueTimeUpdate = "msg_queue_time_update";
    static constexpr const char* refreshBuildUpgrade = "msg_refreash_build_upgrade";
    static constexpr const char* quickTroops = "msg_quick_troops"; // "forge or workshop;1 when it is shown"
    // What the player can do for nothing has changed
    static constexpr const char* freeTraining = "msg.update.helperbtn.free.train";
    static constexpr const char* freeTraps = "msg.update.helperbtn.free.fort";
    static constexpr const char* freeResearch = "msg.update.helperbtn.free.sciene";
    static constexpr const char* freeHealing = "msg.update.helperbtn_free.hospital";
    static constexpr const char* freeMonster = "msg.update.helperbtn_free.monster";
    static constexpr const char* freeBuilding = "msg.update.helperbtn.free.build";

    static QueueController* getInstance();
    static void purgeData();
    ~QueueController() override;
    /** Each second: ends the jobs whose time is over. */
    void onEnterFrame(float seconds);

    // Log-in data
    void initQueueData(ValueDict* data);
    void initLoginFinishQueues(ValueDict* data);
    void initMarchQueueData() {}
    std::string getLoginFinishQueueUuId(int type);
    /** What that job has made; 0 for an unknown one. */
    int getLoginFinishItem(const std::string& uuid) const;

    // Records
    /** Null when there is none. */
    static QueueInfo* getQueue(int qid);
    /** What a building queue works on, or null. */
    static FunBuildInfo* getBuilding(const QueueInfo& queue);
    /** The queue's key text. */
    std::string addQueueInfo(ValueDict* entry, int buildKey);
    void updateQueueInfo(int qid, double finishTime, int buildKey);
    void openQueue(ValueDict* entry);
    void removeQueue(int qid);
    void removeQueueByType(int type);

    // Look-ups
    /** The base qid of a type. */
    static int getQID(int type);
    /** The queue that a message of the server names by "qid" and "type". */
    static int qidOf(const ValueDict* entry);
    static std::string getKey(int itemId, int type);
    static int getItemId(const std::string& key);
    /** Of a queue type, despite its name. */
    static int getBuildingKeyByQid(int type);
    int getQueueNumByType(int type);
    /** A free queue that stays rented for the seconds. */
    int canMakeItemByType(int type, int seconds);
    /** The busy queue that ends first; with a key, the one that works on it. */
    int getMinTimeQidByType(int type, const std::string& key = "");
    int getCanRecQidByType(int type);
    int getQidByType(int type);
    /** 0 when there is none, as by uuid. */
    int getQueueQidByKey(const std::string& key);
    int getQueueQidByUuid(const std::string& uuid);
    double getFinishTimeByKey(const std::string& key);
    /** Whether the idle sign of a queue, or of a type of building, is shown. */
    void updateFreeState(int id, bool shown);
    bool getFreeState(int id);

    // Speeding up, ending, cancelling and renting
    /** The last minutes of a building's work cost nothing, in the city only while the free buff runs. */
    static bool isEndFree(const QueueInfo& job);
    /** What it costs now to end a job at once; 0 when that is free, or the time is up. */
    static int getGoldToEnd(const QueueInfo& job);
    /** For the gold that the player was asked for. Too little leads to the store; false when nothing is sent.
     */
    bool endForGold(const QueueInfo& job, int gold, int source);
    void startOpenQueue(const std::string& uuid);
    void endOpenQueue(ValueDict* params);
    void startCCDQueue(int qid, const std::string& itemId, bool finishNow, int gold, const std::string& mark,
                       int source, const std::string& guideStep = "", int itemCount = 0);
    /** Spends one item, if one is named, on the job with that key. False when the player lacks it. */
    bool speedUpWithItem(int key, const std::string& itemId, int source);
    void endCCDQueue(ValueDict* params);
    void speedUpQueue(ValueDict* params) { endCCDQueue(params); }
    void startFinishQueue(int qid, bool send);
    void endFinishQueue(ValueDict* params);
    /** The job ends at another time now: tells who shows it. */
    void followJob(QueueInfo& queue);
    void startCancelQueue(int qid);
    void endCancelQueue(ValueDict* params);
    void rentQueue(int qid, int seconds, bool dedupe);
    void endRentQueue(ValueDict* params);
    void removeRentWait();

    // Marches
    int getMarchQueueQid(const std::string& marchUuid);
    void addMarchQueueInfo(const std::string& marchUuid);
    void updateMarchQueueInfo(const std::string& marchUuid) { addMarchQueueInfo(marchUuid); }
    /** Whether a march is on its way to a fight or to a city. */
    bool checkMarchStatus();

    // Collecting
    void refreshMateQueue(int buildKey);
    void endRefreshMateQueue(ValueDict* params);
    void collectSolider(int qid, int buildKey);
    void collectOneSoldier(int qid, int buildKey, int last);
    void autoHavestEquip(int qid, int forgeKey);
    void autoHavestMateTool(int qid, int buildKey);

    // Notices of the device
    void pushQueueNotify(int qid, int seconds, const std::string& text);
    void ResetNoticeParam(int on, int audio);

    int allianceTipCooldown = 0; // seconds

private:
    QueueController();

    // The tick
    void finishJob(QueueInfo& queue);
    void announceBuilding(const QueueInfo& queue);

    static void tellFreeActions(const QueueInfo& queue);
    void endJob(QueueInfo& queue, ValueDict* params);
    /** The device tells when the job ends, unless the player has switched that off. */
    void planNotice(const QueueInfo& queue);
    void refreshNotedMarches(float seconds);

    std::map<std::string, std::string> loginFinishedQueues; // what jobs made while the player was away
    CCSafeObject<WaitInterface> rentWait;
    std::map<int, QueueInfo> shownBuildFinishes; // announced on the world map
    std::map<int, bool> freeHintShown;
    std::vector<std::string> m_notedMarches; // read by the world map's thread, and not shown yet
};
