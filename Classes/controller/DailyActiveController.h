#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <map>
#include <string>

class ValueDict;

/** A task of the day. */
class DailyActiveItemInfo : public RefObject
{
public:
    void initData(ValueDict* attributes);
    void initData(const std::string& id);
    void updateData(ValueDict* task, bool fromPush);

    std::string id;
    std::string name;
    std::string pic;
    std::string icon = "Ranking_icon.png";
    std::string target;
    std::string desc;
    int totalNum = 0;
    int totalTimes = 0;
    int times = 0;
    int num = 0;
    int point = 0;
    int accept1 = 0; // the main building's level that opens it
    int gotype = 0;
    int go = 0;
    bool hasCom = false;
    bool locked = false;
    bool justUnlocked = false;
    int desc2 = 0;
    bool show = false;
    bool justCompleted = false;
};

/** A reward box of the day. */
class DailyActiveBoxInfo : public RefObject
{
public:
    void initData(ValueDict* box);
    void initData(const std::string& id);
    void updateData(ValueDict* box);

    int state = 0; // 0 closed, 1 claimable, 2 claimed
    int point = 0;
    CCSafeObject<ValueArray> info = ValueArray::create();
};

/** The tasks of the day and what their points give. */
class DailyActiveController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* dailyQuestInit = "DAILYQEUST_INIT";
    static constexpr const char* dailyQuestBoxInit = "DAILYQEUST_BOX_INIT";

    static DailyActiveController* shared();
    static void purge();
    void getDataFormServer();
    void init(ValueDict* params);
    void updateActivePoint();
    void initItemInfo(ValueArray* tasks);
    void updateItemInfo(const std::string& id, ValueDict* task, bool fromPush);
    void initBoxInfo(ValueArray* boxes);
    void updateBoxInfo(ValueDict* unused = nullptr);
    ValueArray* getSortItemArr();
    void sortArray(ValueArray* ids);
    bool canGetReward();
    bool needShow();
    void getBoxReward(const std::string& point);
    void updateCurReward();
    int getTotalPoint();
    void resetAllData();
    void goActTarget(const std::string& id);

    virtual int getActivePoints() { return m_activePoints; }
    virtual void setActivePoints(int points) { m_activePoints = points; }
    /** The next daily reset, in server seconds. */
    virtual double getTomorrowTime() { return m_tomorrowTime; }
    virtual void setTomorrowTime(double time) { m_tomorrowTime = time; }
    /** 1 when the feature is open. */
    virtual int getDailyActiveOpenFlag() { return m_dailyActiveOpenFlag; }
    virtual void setDailyActiveOpenFlag(int flag) { m_dailyActiveOpenFlag = flag; }
    virtual bool getHasUnlockItem() { return m_hasUnlockItem; }
    virtual void setHasUnlockItem(bool has) { m_hasUnlockItem = has; }
    virtual bool getHasInit() { return m_hasInit; }
    virtual int getPreActPoint() { return m_preActPoint; }
    virtual void setPreActPoint(int points) { m_preActPoint = points; }

    std::map<std::string, DailyActiveItemInfo> m_itemInfos;
    std::map<int, DailyActiveBoxInfo> m_boxInfos;

private:
    int m_activePoints = 0;
    double m_tomorrowTime = 0;
    int m_dailyActiveOpenFlag = 0;
    bool m_hasUnlockItem = false;
    bool m_hasInit = false;
    int m_preActPoint = 0;
};
