/*
 * Fills in the two dragon battle queries that carry parameters; handling their replies is left to
 * `QueryCommand`.
 */
#include "Net/command/DragonBattleCommands.h"

DragonBattleApplyCommand::DragonBattleApplyCommand(int index) : QueryCommand("dragon.battle.apply")
{
    putParam("index", index);
}

DragonBattleAlliancePlayCommand::DragonBattleAlliancePlayCommand(const std::string& uid, int state)
    : QueryCommand("dragon.battle.alliance.play")
{
    putParam("uid", uid);
    putParam("state", state);
}
