#include "controller/WorldController.h"

#include "engine/base/Log.h"

// What becomes of a march whose time is up.

bool WorldController::checkOverTimeMarch(MarchInfo& /*march*/, float /*seconds*/)
{
    PENDING();
    return false;
}
