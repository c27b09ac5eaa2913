#include "Net/command/QuestCommands.h"

#include "engine/base/Log.h"

UserLevelCommand::UserLevelCommand() : CommandBase("user.lv") {}

bool UserLevelCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

UpdateUserTaskId::UpdateUserTaskId(const std::string& taskId) : CommandBase("user.update.taskId")
{
    putParam("taskId", taskId);
}

bool UpdateUserTaskId::handleRecieve(ValueDict* reply)
{
    return checkCmd(reply);
}

PhasedRecordCommand::PhasedRecordCommand(int period, int state) : CommandBase("period.target.log")
{
    putParam("period", period);
    putParam("state", state);
}

bool PhasedRecordCommand::handleRecieve(ValueDict* reply)
{
    return checkCmd(reply);
}
