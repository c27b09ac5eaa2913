#pragma once

#include "Net/command/QueryCommand.h"

/** How the alliances' dragon battle stands, for `ActivityController::parssDragonData`. */
class DragonBattleInfoCommand : public QueryCommand
{
public:
    DragonBattleInfoCommand() : QueryCommand("dragon.battle.info") {}
};

/** The "rooms": the times for which an alliance can apply. */
class DragonBattleApplyInfoCommand : public QueryCommand
{
public:
    DragonBattleApplyInfoCommand() : QueryCommand("dragon.battle.apply.info") {}
};

/** Applies for one of the rooms; a "state" of 0 accepts it. */
class DragonBattleApplyCommand : public QueryCommand
{
public:
    explicit DragonBattleApplyCommand(int index);
};

/** The rewards, and the battles that are over. */
class DragonBattleRankCommand : public QueryCommand
{
public:
    DragonBattleRankCommand() : QueryCommand("dragon.battle.rank") {}
};

/** The alliance's members, and who of them fights. */
class DragonBattleAllianceInfoCommand : public QueryCommand
{
public:
    DragonBattleAllianceInfoCommand() : QueryCommand("dragon.battle.alliance.info") {}
};

/** Takes a member into the team (1) or out of it (0). */
class DragonBattleAlliancePlayCommand : public QueryCommand
{
public:
    DragonBattleAlliancePlayCommand(const std::string& uid, int state);
};

class DragonBattleLeaveCommand : public QueryCommand
{
public:
    DragonBattleLeaveCommand() : QueryCommand("dragon.battle.leave") {}
};

// The server knows three more, which no view sends.

class DragonBattleEnterCommand : public QueryCommand
{
public:
    DragonBattleEnterCommand() : QueryCommand("dragon.battle.enter") {}
};

class DragonBattlePlayCommand : public QueryCommand
{
public:
    DragonBattlePlayCommand() : QueryCommand("dragon.battle.play") {}
};

class DragonBattlePlayerInfoCommand : public QueryCommand
{
public:
    DragonBattlePlayerInfoCommand() : QueryCommand("dragon.battle.player.info") {}
};
