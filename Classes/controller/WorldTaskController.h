#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** The tasks on the world map. */
class WorldTaskController : public RefObject
{
public:
    // Notices, after a request has ended
    static constexpr const char* refresh = "MSG_WORLD_TASK_REFRESH";  // the offers are to be shown anew
    static constexpr const char* showAccepted = "MSG_WORLD_TASK_GET"; // the accepted ones are
    static constexpr const char* accepted = "MSG_WORLD_TASK_PALY_PLAY_GET_TASK_ACT";
    static constexpr const char* givenUp = "MSG_WORLD_TASK_GIVEUP";
    static constexpr const char* rewarded = "MSG_WORLD_TASK_REWARD";
    static constexpr const char* freeTaskChange = "msg.update.helperbtn.free.task";

    static constexpr int firstCastleLevel = 6; // below it there are none

    static WorldTaskController* getInstance();
    /** At a log-out. */
    static void purge();
    virtual bool init();

    void requesttaskInfo();
    void clearData();
    /** Replaces all counters and tasks, unless it is a refusal. */
    void getDataFromSever(ValueDict* params);
    /** Failed, completed, running. */
    void sortGetWorldTask();
    /** The accepted ones, each a WolrdTaskItemInfo. */
    ValueArray* getTaskList() { return m_taskList; }
    /** The offered ones. */
    ValueArray* getRefreshTaskList() { return m_refreshTaskList; }
    /** Whether one more can be accepted for nothing. */
    bool getFreeWorldTask();
    int getCanRwdWorldTask();
    int getInCompleteWorldTask();
    /** The soldiers that a task asks of a march to its tile; 0 without one. */
    int getMarchMinNumByCityIndex(int tileIndex);

    // The player confirms paying gold once a day, under that day's key.
    std::string createCostKeyByStr(const char* name);
    bool getTodayCostGoldByKey(const char* key);
    void setTodayCostGoldByKey(const char* key);

    virtual int getMaxRefreshCnt() { return m_maxRefreshCnt; }
    virtual void setMaxRefreshCnt(int count) { m_maxRefreshCnt = count; }
    virtual int getCurRefreshCnt() { return m_curRefreshCnt; }
    virtual void setCurRefreshCnt(int count) { m_curRefreshCnt = count; }
    virtual int getRefreshGold() { return m_refreshGold; }
    virtual void setRefreshGold(int gold) { m_refreshGold = gold; }
    virtual int getMaxAcceptCnt() { return m_maxAcceptCnt; }
    virtual void setMaxAcceptCnt(int count) { m_maxAcceptCnt = count; }
    virtual int getCurAcceptCnt() { return m_curAcceptCnt; }
    virtual void setCurAcceptCnt(int count) { m_curAcceptCnt = count; }
    virtual int getAccepGold() { return m_accepGold; }
    virtual void setAccepGold(int gold) { m_accepGold = gold; }
    virtual long getMyGold() { return m_myGold; }
    virtual void setMyGold(long gold) { m_myGold = gold; }
    /** A world tile, or -1. */
    virtual int getTreasurePointIndex() { return m_treasurePointIndex; }
    virtual void setTreasurePointIndex(int index) { m_treasurePointIndex = index; }

private:
    void addTask(const ValueDict* data);

    int m_maxRefreshCnt = 0;
    int m_curRefreshCnt = 0;
    int m_refreshGold = 0;
    int m_maxAcceptCnt = 0;
    int m_curAcceptCnt = 0;
    int m_accepGold = 0;
    long m_myGold = 1;
    int m_treasurePointIndex = -1;
    CCSafeObject<ValueArray> m_taskList;
    CCSafeObject<ValueArray> m_refreshTaskList;
};
