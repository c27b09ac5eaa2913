#include "controller/LuaController.h"
#include "engine/director/Scheduler.h"
#include "engine/files/UserDefaults.h"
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
    for (const char* key : {"lua_client_version", "lua_downloaded_version"})
        UserDefaults::shared()->remove(key);
    renew(scripts);
}

const Feature::Added scripts({.forget = forget});
} // namespace
