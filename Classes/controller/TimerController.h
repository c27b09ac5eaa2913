#pragma once

#include "engine/base/RefObject.h"

#include <string>

enum class WorldActivityState;

/** Announces the fight for the throne: 15, 10, 5 and 1 minutes ahead, and when it begins. */
class TimerController : public RefObject
{
public:
    /** The first call starts the tick of once a second. */
    static TimerController* getInstance();
    static void purgeData();

    void onEnterFrame(float dt);
    void checkWarTime();
    /** The fight changed to this state. */
    void showSystemNotice(WorldActivityState state);

private:
    TimerController();
    static void show(const std::string& text);
};
