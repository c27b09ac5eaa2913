#include "controller/TimerController.h"

#include "engine/base/Log.h"

TimerController::TimerController() = default;

TimerController* TimerController::getInstance()
{
    static TimerController instance;
    return &instance;
}

void TimerController::purgeData()
{
    PENDING();
}

void TimerController::onEnterFrame(float /*dt*/)
{
    PENDING();
}

void TimerController::checkWarTime()
{
    PENDING();
}

void TimerController::showSystemNotice(int /*state*/)
{
    PENDING();
}
