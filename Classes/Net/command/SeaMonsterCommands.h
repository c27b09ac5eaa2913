#pragma once

#include "Net/command/CommandBase.h"

// The alliance's sea monsters. What a reply says goes to the `SeaMonsterController`; an error has no notice.

/** Joins the hunt of a monster. */
class SeaMonsterApplyCommand : public CommandBase
{
public:
    explicit SeaMonsterApplyCommand(const std::string& monsterUid);

private:
    void takeAnswer(ValueDict* params) override;
};

/** The alliance's monsters. */
class SeaMonsterOpenPanelCommand : public CommandBase
{
public:
    SeaMonsterOpenPanelCommand() : CommandBase("al.kraken.open.panel", silent) {}

private:
    void take(ValueDict* params) override;
};

/** Collects the reward. */
class SeaMonsterRewardCommand : public CommandBase
{
public:
    SeaMonsterRewardCommand() : CommandBase("al.kraken.reward", silent) {}

private:
    void take(ValueDict* params) override;
};

/** One monster to look at, for a player without an alliance. */
class SeaMonsterOneInfoCommand : public CommandBase
{
public:
    SeaMonsterOneInfoCommand() : CommandBase("al.kraken.info", silent) {}

private:
    void take(ValueDict* params) override;
};
