#pragma once

#include "Net/command/AllianceCommand.h"

// Rallies, reinforcements and the bulletin of battles.

class GetAllianceWarListCommand : public AllianceCommand
{
public:
    GetAllianceWarListCommand();
};

/** The reinforcements in the player's city. */
class AllianceRallyListCommand : public AllianceCommand
{
public:
    AllianceRallyListCommand();
};

/** The room for reinforcements in a member's city; the sender puts its "point". */
class AllianceReinforceSoldier : public AllianceCommand
{
public:
    AllianceReinforceSoldier();
};

class CancelAllianceTeamCommand : public AllianceCommand
{
public:
    explicit CancelAllianceTeamCommand(const std::string& teamUid);
};

/** Sends a reinforcement home. */
class YuanYunReturnCommand : public AllianceCommand
{
public:
    explicit YuanYunReturnCommand(const std::string& uuid);
};

/** Sets the rally's mark, 0 removes it. The change comes as "push.rally.point". */
class AllianceMarkLineCommand : public AllianceCommand
{
public:
    explicit AllianceMarkLineCommand(int rallyPoint);
};

class AllianceFightBulletinCommand : public AllianceCommand
{
public:
    AllianceFightBulletinCommand(int start, int end);
};

class JoinAllianceTeamCommand : public AllianceCommand
{
public:
    JoinAllianceTeamCommand();
};
