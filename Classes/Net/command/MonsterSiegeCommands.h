#pragma once

#include "Net/command/QueryCommand.h"

/** How the siege of the player's alliance stands, for `AllianceActivityInfo::parse`. */
class MonsterSiegeActivityInfoCommand : public QueryCommand
{
public:
    MonsterSiegeActivityInfoCommand() : QueryCommand("monster.siege.activity.info") {}
};

/** What kills in the siege earn. */
class MonsterSiegeRewardInfoCommand : public QueryCommand
{
public:
    MonsterSiegeRewardInfoCommand() : QueryCommand("monster.siege.reward.info") {}
};

/** Calls the monsters; the reply has the "pointId" that they come from. */
class MonsterSiegeStartCommand : public QueryCommand
{
public:
    MonsterSiegeStartCommand() : QueryCommand("monster.siege.start") {}
};
