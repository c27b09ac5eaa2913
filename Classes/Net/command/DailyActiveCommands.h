#pragma once

#include "Net/command/CommandBase.h"

/** Asks for the day's tasks and boxes. */
class DailyAcitveInitCmd : public CommandBase
{
public:
    DailyAcitveInitCmd();
    bool handleRecieve(ValueDict* reply) override;
};

/** Opens a box; the server knows which one is next. */
class DailyActiveRewardCmd : public CommandBase
{
public:
    DailyActiveRewardCmd();
    bool handleRecieve(ValueDict* reply) override;
    void handleNoReply() override;
};

/** Asks for the first of the daily rewards. */
class DailyActiveFirstCmd : public CommandBase
{
public:
    DailyActiveFirstCmd();
    bool handleRecieve(ValueDict* reply) override;
};
