#include "controller/WorldController.h"

#include "Net/command/TerritoryMapCommands.h"
#include "model/GlobalData.h"

// The fights for the zones of the player's alliance.

void WorldController::refreshAllianceZoneFightingCount(float /*seconds*/)
{
    // Between two log-ins the request would connect by itself, and the log-in under way would never end.
    if (!GlobalData::shared()->initFinished)
        return;
    (new AllianceTileAttackCmd)->sendAndRelease();
}
