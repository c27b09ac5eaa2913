#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ActivityEventInfo.h"
#include "model/ActivityEventObj.h"
#include "model/AllianceActivityInfo.h"

#include <map>
#include <string>
#include <vector>

class Node;

/** The timed events, the trial, the dragon battle and the war between servers. */
class ActivityController : public RefObject
{
public:
    // Notices, without an object where none is named
    static constexpr const char* activityNumChange = "activityNumChange";
    static constexpr const char* initActivityEvent = "msg_init_activity_event";
    static constexpr const char* updateActivityEvent = "msg_update_activity_event";
    static constexpr const char* leaveCkfServer = "leave_ckf_server"; // the leave data
    static constexpr const char* winPointChange = "msg.win.point_change";

    static ActivityController* getInstance();

    // Log-in data
    void paraseEventObj(ValueArray* events);
    void initViewConfig(ValueDict* popRate);
    void parseActConfig(ValueDict* config);
    void parseActConfig2(ValueDict* config);
    void parseTrialInfo(ValueDict* trial);
    void loginEventData();

    // Events
    ActivityEventObj* getActObj(const std::string& id);
    bool isHasAct(const std::string& id);
    /** Opens the event's exchange. */
    void createRwdViewByActId(const std::string& id);
    void updateCurrentEvent(ValueDict* scoreAct);
    void addActivity(ValueArray* activities);
    void addActivity(ValueDict* activity);
    /** What the event board says of one of the events; empty without any. */
    std::string getActivityInfo();
    void openActivityView();
    void showEnterView();
    void showDailyRwd(RefObject* unused = nullptr);
    void enterGameOpenView(int kind);
    bool activityIsOpen() { return true; }
    /** Whether the server time is of today. */
    bool checkIsToday(long time);
    void facebookPostMethod(const std::string& kind, ValueArray* args);
    /** Adds the item's picture, fitted to the size, with its amount where it has one. */
    void createGoodsIcon(Node* parent, const std::string& itemId, float size);

    bool checkOpenDragonBattle();
    bool checkShengDianOpen() { return false; }
    bool checkLianShengOpen() { return false; }
    bool checkUseCKFMassTime() { return false; }

    // The war between servers
    void openCrossServerActivity();
    /** Back to the home server that the data name. */
    void leaveCKFServer(ValueDict* leaveData);
    virtual ValueArray* getCkfMemberReward() { return m_ckfMemberReward; }
    virtual void setCkfMemberReward(ValueArray* rewards) { m_ckfMemberReward = rewards; }
    virtual ValueArray* getCkfKingdomReward() { return m_ckfKingdomReward; }
    virtual void setCkfKingdomReward(ValueArray* rewards) { m_ckfKingdomReward = rewards; }

    ActivityEventInfo m_currentEvent;
    CCSafeObject<ValueArray> m_eventList; // of ActivityEventObj; none before the log-in data
    CCSafeObject<ValueArray> m_specialList;
    AllianceActivityInfo m_monsterSiege;

    int m_dragonBattleOpen = 0;
    std::string m_dragonBattleVersion;
    bool m_trialOpen = false;

    int m_ckfNeedLeave = 0;                 // 1 in the war between servers
    double m_ckfProtectTime = 0;            // in world seconds
    CCSafeObject<ValueDict> m_ckfLeaveData; // of the leave that waits for the player's word
    int m_ckfEnterLevel = 0;                // the castle's
    int m_ckfEnterItem = 0;
    int m_ckfEnterItemNum = 0;
    int m_ckfStageHours = 24;
    int m_ckfTimeFactor = 1; // divides the hours of a stage and what timers show
    int m_ckfHealDivisor = 1;
    float m_ckfHealExponent = 1;
    int m_ckfWinMarkNum = 3;     // wins from which the world map marks a city
    int m_ckfRemindBefore = 600; // seconds
    int m_ckfRemindPeriod = 200;
    std::map<std::string, std::string> m_ckfScoreTexts;

private:
    CCSafeObject<ValueArray> m_ckfMemberReward = ValueArray::create();
    CCSafeObject<ValueArray> m_ckfKingdomReward = ValueArray::create();
};
