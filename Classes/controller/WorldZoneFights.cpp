#include "controller/WorldController.h"

#include "engine/base/Log.h"

// The fights for the zones of the player's alliance.

void WorldController::refreshAllianceZoneFightingCount(float /*seconds*/)
{
    PENDING();
}
