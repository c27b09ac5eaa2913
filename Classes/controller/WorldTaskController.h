#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** The tasks on the world map. */
class WorldTaskController : public RefObject
{
public:
    /** After the task list has come; its object is true. */
    static constexpr const char* refresh = "MSG_WORLD_TASK_REFRESH";

    static WorldTaskController* getInstance();
    static void purge();
    void requesttaskInfo();
    void clearData();
    void getDataFromSever(ValueDict* params);
    /** The accepted ones, each a WolrdTaskItemInfo. */
    ValueArray* getTaskList() { return m_taskList; }
    ValueArray* getRefreshTaskList() { return m_refreshTaskList; }
    /** Whether one more can be accepted. */
    bool getFreeWorldTask();
    int getCanRwdWorldTask();
    int getInCompleteWorldTask();
    int getMarchMinNumByCityIndex(int tileIndex);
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
    int m_maxRefreshCnt = 0;
    int m_curRefreshCnt = 0;
    int m_refreshGold = 0;
    int m_maxAcceptCnt = 0;
    int m_curAcceptCnt = 0;
    int m_accepGold = 0;
    long m_myGold = 1;
    int m_treasurePointIndex = -1;
    CCSafeObject<ValueArray> m_taskList = ValueArray::create();
    CCSafeObject<ValueArray> m_refreshTaskList = ValueArray::create();
};
