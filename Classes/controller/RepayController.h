#pragma once

#include "engine/base/RefObject.h"

class ValueDict;

/** The event that pays back for purchases. */
class RepayController : public RefObject
{
public:
    static constexpr const char* infoInit = "repay.info.init"; // a notice without an object

    static RepayController* getInstance();
    /** Null ends the event. */
    void initRepayInfo(ValueDict* block);
    /** The new total. */
    void addPoint(int points);
    bool isBegin();
    int getLVIndexByPoint(int points);
    void resetChangeLV();
    virtual int getOldPayPoint() { return m_oldPayPoint; }
    virtual int getNewPayPoint() { return m_newPayPoint; }
    /** In server seconds. */
    virtual double getStartTime() { return m_startTime; }
    virtual double getEndTime() { return m_endTime; }
    /** Whether the points have reached another level than the player saw. */
    virtual bool getChangeLV() { return m_changeLV; }

private:
    int m_oldPayPoint = 0;
    int m_newPayPoint = 0;
    double m_startTime = 0;
    double m_endTime = 0;
    bool m_changeLV = false;
};
