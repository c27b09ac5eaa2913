#pragma once

#include "Net/command/QueryCommand.h"

/** Enters the war between servers, by a log-in at its server. */
class CrossServiceActivityCommand : public CommandBase
{
public:
    /** Of the item that pays for it; empty for the free first entry. */
    explicit CrossServiceActivityCommand(const std::string& itemUUid);

private:
    void take(ValueDict* params) override;
};

/** The scores of the player and his kingdom: "simple", or with "" all of them. */
class CrossServerScoreCommand : public QueryCommand
{
public:
    explicit CrossServerScoreCommand(const std::string& type);
};

/** The best of earlier wars, by "user" or by "kingdom". */
class CKFGetTopInfoCommand : public QueryCommand
{
public:
    explicit CKFGetTopInfoCommand(const std::string& type);
};

/** What the ranks earn. */
class CKFRewardInfoCommand : public QueryCommand
{
public:
    CKFRewardInfoCommand() : QueryCommand("ckf.reward.info") {}
};

/** Who has won the most battles in a row. */
class CKFStreakListCommand : public QueryCommand
{
public:
    CKFStreakListCommand() : QueryCommand("ckf.streak.list") {}
};

/** Goes on to the war's next round. */
class CKFNextRoundCommand : public OneWayCommand
{
public:
    CKFNextRoundCommand();
};

/** Leaves the war, by a log-in at home. */
class CSALeaveCommand : public CommandBase
{
public:
    CSALeaveCommand();

private:
    void take(ValueDict* params) override;
};

/** The list of all kingdoms. */
class GetAllServerListCommand : public CommandBase
{
public:
    GetAllServerListCommand();

private:
    void take(ValueDict* params) override;
};
