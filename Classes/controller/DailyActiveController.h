#pragma once

#include "model/DailyActiveBoxInfo.h"
#include "model/DailyActiveItemInfo.h"

#include <map>
#include <string>

class ValueDict;

/** The tasks of the day and what their points give. */
class DailyActiveController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* dailyQuestInit = "DAILYQEUST_INIT";
    static constexpr const char* dailyQuestBoxInit = "DAILYQEUST_BOX_INIT";

    static DailyActiveController* shared();
    static void purge();

    // What the server tells
    /** Forgets the day and asks for it, when the feature is open. */
    void getDataFormServer();
    void init(ValueDict* params);
    void updateActivePoint();
    void initItemInfo(ValueArray* tasks);
    void updateItemInfo(const std::string& id, ValueDict* task, bool fromPush);
    void initBoxInfo(ValueArray* boxes);
    void updateBoxInfo(ValueDict* unused = nullptr);
    /** A new day begins, without a word to the server. */
    void resetAllData();

    // Tasks
    /** Their ids as the window lists them. Also marks those that are locked or have just opened. */
    ValueArray* getSortItemArr();
    /** The nearest to its end first. */
    void sortArray(ValueArray* ids);
    /** Whether any is left to do. */
    bool needShow();
    /** Leads the player to where the task is done. */
    void goActTarget(const std::string& id);

    // Boxes. They are opened one by one, from the lowest on.
    bool canGetReward();
    void getBoxReward(const std::string& point);
    void updateCurReward();
    /** What the highest one needs; 0 without any. */
    int getTotalPoint();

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
    std::map<int, DailyActiveBoxInfo> m_boxInfos; // by the points that they need

private:
    int m_activePoints = 0;
    double m_tomorrowTime = 0;
    int m_dailyActiveOpenFlag = 0;
    bool m_hasUnlockItem = false; // the castle has risen since the tasks were last listed
    bool m_hasInit = false;
    int m_preActPoint = 0;   // what the window's bar has last shown
    int m_claimingPoint = 0; // the box that is asked for
    int m_curReward = 0;     // the last one that was opened
};
