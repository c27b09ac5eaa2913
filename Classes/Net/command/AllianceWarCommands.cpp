/*
 * Declares the requests about rallies, reinforcements and battle reports purely through their
 * constructors. Each passes its key and report options to the base and puts the parameters it
 * knows; none handles a reply itself, so a change of options is a change of behaviour. Where
 * withParams is given, the caller works on the reply's data.
 */
#include "Net/command/AllianceWarCommands.h"

GetAllianceWarListCommand::GetAllianceWarListCommand()
    : AllianceCommand("alliance.team.ls", {.error = codeDialog, .failure = withParams, .success = withParams})
{
}

AllianceRallyListCommand::AllianceRallyListCommand()
    : AllianceCommand("al.ref.list", {.error = codeDialog, .success = withParams})
{
}

AllianceReinforceSoldier::AllianceReinforceSoldier()
    : AllianceCommand("al.ref.cnt", {.error = codeDialog, .success = withParams})
{
}

CancelAllianceTeamCommand::CancelAllianceTeamCommand(const std::string& teamUid)
    : AllianceCommand("alliance.team.cancel", {.error = codeDialog, .success = bare})
{
    putParam("teamUid", teamUid);
}

YuanYunReturnCommand::YuanYunReturnCommand(const std::string& uuid)
    : AllianceCommand("al.ref.return", {.error = codeDialog, .success = bare})
{
    putParam("uuid", uuid);
}

// No success option is named: the new mark arrives by a push, not through this reply.
AllianceMarkLineCommand::AllianceMarkLineCommand(int rallyPoint)
    : AllianceCommand("leader.rally.point", {.error = codeDialog})
{
    putParam("rallyPoint", rallyPoint);
}

AllianceFightBulletinCommand::AllianceFightBulletinCommand(int start, int end)
    : AllianceCommand("al.fight.bulletin", {.error = codeDialog, .failure = bare, .success = withParams})
{
    putParam("start", start);
    putParam("end", end);
}

JoinAllianceTeamCommand::JoinAllianceTeamCommand()
    : AllianceCommand("alliance.team.join", {.error = codeDialog, .success = bare})
{
}
