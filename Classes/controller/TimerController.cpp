/*
 * Once a second, compares the world clock with the start of the throne fight and flies a hint at
 * set moments before it; a change to the running state brings one more. The ticks begin when the
 * singleton is created, since its constructor schedules them. Both paths end in show, which sets
 * how long a hint stays.
 */
#include "controller/TimerController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/OnlyOne.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/director/Scheduler.h"
#include "view/guiExt/FlySystemUpdateHint.h"

#include <cmath>

static OnlyOne<TimerController> instance;

TimerController* TimerController::getInstance()
{
    return instance.get([] { return new TimerController; });
}

void TimerController::purgeData()
{
    instance.end();
}

TimerController::TimerController()
{
    Scheduler::shared()->schedule(&TimerController::onEnterFrame, this, 1);
}

void TimerController::onEnterFrame(float /*dt*/)
{
    checkWarTime();
}

void TimerController::checkWarTime()
{
    WorldController* world = WorldController::getInstance();
    const auto fight = world->worldActivities.find(WorldActivityType::throne);
    if (fight == world->worldActivities.end() || fight->second.state != WorldActivityState::open)
        return;
    const double now = world->getTime();
    // The clock runs in milliseconds: 900400 ahead gives 900, announced as 15 minutes. Testing for
    // single values keeps a notice from returning with every tick.
    const long long left = static_cast<long long>(std::floor(fight->second.startTime - now)) / 1000;
    if (left == 900 || left == 600 || left == 300)
        show(localText("110003", {std::to_string(left / 60)}));
    else if (left == 59)
        show(localText("110004", {std::to_string(left)}));
}

void TimerController::showSystemNotice(WorldActivityState state)
{
    if (state == WorldActivityState::running)
        show(localText("110095"));
}

void TimerController::show(const std::string& text)
{
    // In milliseconds, so the notice at 59 seconds left lasts about until the fight starts.
    constexpr double shownFor = 59000;
    CCCommonUtils::flySystemUpdateHint(WorldController::getInstance()->getTime() + shownFor, true, text,
                                       FlyHintType::kingdom);
}
