/*
 * Registers a reset for the script controller, which stops its timers, clears its chat notice and
 * deletes its files before the controller goes to renew.
 */
#include "controller/LuaController.h"
#include "engine/director/Scheduler.h"
#include "kit/Feature.h"

#include <filesystem>

namespace
{
/** Each test begins without a pack. */
void forget()
{
    LuaController* scripts = LuaController::getInstance();
    Scheduler::shared()->unscheduleAll(scripts);
    scripts->clearChatNotice();
    std::filesystem::remove_all(scripts->getLuaPath());
    renew(scripts);
}

const Feature::Added scripts({.forget = forget});
} // namespace
