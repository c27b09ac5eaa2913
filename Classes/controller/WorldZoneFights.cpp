#include "controller/WorldController.h"

#include "Net/command/TerritoryMapCommands.h"

// The fights for the zones of the player's alliance.

void WorldController::refreshAllianceZoneFightingCount(float /*seconds*/)
{
    (new AllianceTileAttackCmd)->sendAndRelease();
}
