#include "controller/DynamicResourceController.h"
#include "engine/director/Scheduler.h"
#include "kit/Feature.h"

namespace
{
/** What is recorded as installed does no harm: each test begins without the files. */
void forget()
{
    Scheduler::shared()->unscheduleAll(DynamicResourceController::getInstance());
    renew(DynamicResourceController::getInstance());
}

const Feature::Added packs({.forget = forget});
} // namespace
