#pragma once

#include "engine/base/RefObject.h"

/** Announces the fight for the throne: 15, 10, 5 and 1 minutes ahead, and when it begins. */
class TimerController : public RefObject
{
public:
    /** The first call starts the tick of once a second. */
    static TimerController* getInstance();
    static void purgeData();

    void onEnterFrame(float dt);
    void checkWarTime();
    /** The world activity changed to this state. */
    void showSystemNotice(int state);

private:
    TimerController();
};
