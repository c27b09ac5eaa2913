#pragma once

#include "Net/command/CommandBase.h"

/** Takes the cargo. */
class TimeRwdCommand : public CommandBase
{
public:
    TimeRwdCommand() : CommandBase("cargo.reward") {}
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};

/** The time online and its rewards. The kind chooses the notice that tells of the reply. */
class TimeExchangeInitCommand : public CommandBase
{
public:
    explicit TimeExchangeInitCommand(int kind) : CommandBase("online.info", hinted), m_kind(kind) {}

private:
    void take(ValueDict* params) override;

    int m_kind;
};

/** Spends so many minutes of the seconds online. */
class TimeExchangeCommand : public CommandBase
{
public:
    TimeExchangeCommand(int minutes, int secondsOnline);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};

/** The days of the sign-in. */
class DailyRewardInitCommand : public CommandBase
{
public:
    DailyRewardInitCommand() : CommandBase("signIn.info", hinted) {}
    /** The answer that is awaited is for all who have asked. */
    void handleDouble() override {}

private:
    void take(ValueDict* params) override;
};

/** Takes today's reward, or that for VIPs. */
class DailyRewardCheckInCommand : public CommandBase
{
public:
    DailyRewardCheckInCommand(bool vip, int num, int newNum, int oldNum);
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;

    bool m_vip;
};

/** Takes today's reward of a new player's first week. */
class NewPlayerRewardCommand : public CommandBase
{
public:
    NewPlayerRewardCommand() : CommandBase("fresh.signIn") {}
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
};
