#pragma once

#include "engine/base/RefObject.h"

#include <string>

class ValueDict;

/** The work queues: building, training, healing, research, forging and marches. No queue is 0x7fff. */
class QueueController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* queueAdd = "msg_queue_add";
    static constexpr const char* queueRemove = "msg_queue_remove"; // the qid
    static constexpr const char* queueTimeUpdate = "msg_queue_time_update";
    static constexpr const char* refreshBuildUpgrade = "msg_refreash_build_upgrade";

    static QueueController* getInstance();
    static void purgeData();

    // Log-in data
    void initQueueData(ValueDict* data);
    void initLoginFinishQueues(ValueDict* data);
    void initMarchQueueData();
    std::string getLoginFinishQueueUuId(int type);

    // Records
    /** The queue's key text. */
    std::string addQueueInfo(ValueDict* entry, int buildKey);
    void updateQueueInfo(int qid, double finishTime, int buildKey);
    void openQueue(ValueDict* entry);
    void removeQueue(int qid);
    void removeQueueByType(int type);

    // Look-ups
    /** The base qid of a type. */
    static int getQID(int type);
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
    void updateFreeState(int qid, bool shown);
    bool getFreeState(int qid);

    // Speeding up, ending, cancelling and renting
    void startOpenQueue(const std::string& uuid);
    void endOpenQueue(ValueDict* params);
    void startCCDQueue(int qid, const std::string& itemId, bool finishNow, int gold, const std::string& mark,
                       int source, const std::string& guideStep = "", int itemCount = 0);
    void endCCDQueue(ValueDict* params);
    void speedUpQueue(ValueDict* params);
    void startFinishQueue(int qid, bool send);
    void endFinishQueue(ValueDict* params);
    void startCancelQueue(int qid);
    void endCancelQueue(ValueDict* params);
    void rentQueue(int qid, int seconds, bool dedupe);

    // Marches
    int getMarchQueueQid(const std::string& marchUuid);
    void addMarchQueueInfo(const std::string& marchUuid);
    void updateMarchQueueInfo(const std::string& marchUuid);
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

    int m_allianceTipCooldown = 0; // seconds
};
