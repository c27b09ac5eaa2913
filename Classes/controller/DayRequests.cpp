/*
 * Spreads the requests of a new day over a random delay: send creates the single instance when
 * needed and plans the call, and ask sends what applies to this player.
 */
#include "controller/DayRequests.h"

#include "Ext/Everyday.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "controller/FunBuildController.h"
#include "controller/WorldTaskController.h"
#include "engine/director/Scheduler.h"
#include "model/PlayerInfo.h"

#include <cstdlib>
#include <utility>

static DayRequests* instance = nullptr;

/** At midnight all who play would ask in the same second. */
void DayRequests::send(double secondsAgo)
{
    constexpr int spread = 60;
    if (!instance)
        instance = new DayRequests;
    // A day that began 10 seconds ago gives a delay of 0 to 59 seconds; from 60 seconds on it is
    // 0.
    const long delay = secondsAgo < spread ? lrand48() % spread : 0;
    Scheduler::shared()->scheduleOnce(&DayRequests::ask, instance, static_cast<float>(delay));
}

void DayRequests::purge()
{
    if (!instance)
        return;
    // Comes before the release, so that a planned ask can't reach an object that is gone.
    Scheduler::shared()->unscheduleAll(instance);
    std::exchange(instance, nullptr)->autorelease();
}

void DayRequests::ask(float /*unused*/)
{
    if (player().isInAlliance())
        (new AllianceTerritoryTaxRwdCmd)->sendAndRelease();
    if (FunBuildController::getInstance()->getMainCityLv() >= WorldTaskController::firstCastleLevel)
        WorldTaskController::getInstance()->requesttaskInfo();
}
