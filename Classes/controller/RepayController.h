#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class ValueDict;

/** One reward of a level. */
struct RepayRewardStruct1
{
    /** How the views show it. */
    enum Kind
    {
        unknown = 0,
        item = 1,
        equipment = 2,
        resource = 3, // or gold
        power = 4,
        experience = 5
    };

    int type = 0;   // a `RewardController::RewardType`
    std::string id; // of an item or of equipment; else the type
    int num = 0;
    int kind = unknown;
};

/** What so many points earn. */
struct RepayRewardStruct
{
    int point = 0;
    std::vector<RepayRewardStruct1> rewards;
};

/** The event that pays back for purchases. */
class RepayController : public RefObject
{
public:
    static constexpr const char* infoInit = "repay.info.init"; // a notice without an object

    static RepayController* getInstance();
    static void purgeData();
    /** Null ends the event. */
    void initRepayInfo(ValueDict* block);
    /** The new total. */
    void addPoint(int points);
    /** Whether the event runs. Once it has said so, the levels ascend and an empty one leads them. */
    bool isBegin();
    /** The level that the points work towards, at most the last; -1 without levels. */
    int getLVIndexByPoint(int points);
    /** The player has seen the points. */
    void resetChangeLV();

    virtual int getOldPayPoint() { return m_oldPayPoint; }
    virtual int getNewPayPoint() { return m_newPayPoint; }
    /** In server seconds. */
    virtual double getStartTime() { return m_startTime; }
    virtual double getEndTime() { return m_endTime; }
    /** Whether the points have reached another level than the player saw. */
    virtual bool getChangeLV() { return m_changeLV; }

    std::vector<RepayRewardStruct> m_repayLevels;

private:
    void orderLevels();
    void compareLevels();

    int m_oldPayPoint = 0;
    int m_newPayPoint = 0;
    double m_startTime = 0;
    double m_endTime = 0;
    bool m_changeLV = false;
    bool m_areLevelsOrdered = false;
};
