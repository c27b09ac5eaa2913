#pragma once

#include "Net/command/CommandBase.h"

/** Asks for the day's tasks and boxes. */
class DailyAcitveInitCmd : public CommandBase
{
public:
    DailyAcitveInitCmd();

private:
    void take(ValueDict* params) override;
};

/** Opens a box; the server knows which one is next. */
class DailyActiveRewardCmd : public CommandBase
{
public:
    DailyActiveRewardCmd();
    void handleNoReply() override;

private:
    void takeAnswer(ValueDict* params) override;
    void take(ValueDict* params) override;
};

/** Asks for the first of the daily rewards. */
class DailyActiveFirstCmd : public CommandBase
{
public:
    DailyActiveFirstCmd();

private:
    void take(ValueDict* params) override;
};
