#include "controller/WorldController.h"

#include "engine/base/Log.h"

// Stamina comes back with time.

void WorldController::resetStaime(int /*value*/, double /*time*/)
{
    PENDING();
}

void WorldController::autoAddStamine()
{
    PENDING();
}

int WorldController::getStatmineIntervalTime()
{
    PENDING();
    return 0;
}
