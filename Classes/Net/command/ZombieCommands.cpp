#include "Net/command/ZombieCommands.h"

ZombiePushCommand::ZombiePushCommand(const std::string& zombieId) : CommandBase("get.zombie")
{
    if (!zombieId.empty())
        putParam("zombieId", zombieId);
}

bool ZombiePushCommand::handleRecieve(ValueDict* reply)
{
    return checkCmd(reply);
}
