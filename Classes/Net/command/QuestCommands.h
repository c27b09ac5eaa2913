#pragma once

#include "Net/command/CommandBase.h"

/** The player has more experience than his level needs. */
class UserLevelCommand : public CommandBase
{
public:
    UserLevelCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** Which quest the head-up display shows. */
class UpdateUserTaskId : public CommandBase
{
public:
    explicit UpdateUserTaskId(const std::string& taskId);
    bool handleRecieve(ValueDict* reply) override;
};

/** The player looked at the current phase of the castle's quests. */
class PhasedRecordCommand : public CommandBase
{
public:
    PhasedRecordCommand(int period, int state);
    bool handleRecieve(ValueDict* reply) override;
};
