#pragma once

#include "engine/base/RefObject.h"

/** The survey among the players. */
class TestFeedBackController : public RefObject
{
public:
    static constexpr const char* open = "TESTFEEDBACK_OPEN"; // a notice without an object

    static TestFeedBackController* shared();
    /** In server seconds. */
    virtual double getEndTime() { return m_endTime; }
    virtual bool getHasInit() { return m_hasInit; }
    virtual bool getHasAtLeastOne() { return m_hasAtLeastOne; }
    void initFeedBack();

private:
    double m_endTime = 0;
    bool m_hasInit = false;
    bool m_hasAtLeastOne = false;
};
