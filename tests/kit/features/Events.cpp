/*
 * Renews the controllers of activities and mazes, so that nothing they hold is carried on.
 */
#include "controller/ActivityController.h"
#include "controller/MazeController.h"
#include "engine/director/Scheduler.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    // Comes before renew, so that the old controller's callbacks stop.
    Scheduler::shared()->unscheduleAll(ActivityController::getInstance());
    renew(ActivityController::getInstance());
    renew(MazeController::getInstance());
}

const Feature::Added events({.forget = forget});
} // namespace
