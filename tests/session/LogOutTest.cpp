/*
 * Logs in anew twice and compares timers and observers after each, so that anything a log-in
 * leaves registered shows as a higher count the second time.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "engine/director/Scheduler.h"
#include "kit/Player.h"

#include <utility>

using LogOut = Player;

static std::pair<int, int> timersAndObservers()
{
    return {Scheduler::shared()->countTimers(),
            CCSafeNotificationCenter::sharedNotificationCenter()->countObservers()};
}

/** Whoever outlived it would tick and listen beside his successor. */
TEST_F(LogOut, LeavesNobodyBehind)
{
    logInAgain();
    pass(5s);
    const auto before = timersAndObservers();
    logInAgain();
    pass(5s);
    EXPECT_EQ(timersAndObservers(), before);
}
