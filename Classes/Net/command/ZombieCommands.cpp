#include "Net/command/ZombieCommands.h"

ZombiePushCommand::ZombiePushCommand(const std::string& zombieId)
    : CommandBase("get.zombie", {.error = ignored})
{
    if (!zombieId.empty())
        putParam("zombieId", zombieId);
}
