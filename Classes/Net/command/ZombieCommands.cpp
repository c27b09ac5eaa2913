/*
 * Sends get.zombie, adding the id only when it is not empty.
 */
#include "Net/command/ZombieCommands.h"

ZombiePushCommand::ZombiePushCommand(const std::string& zombieId) : OneWayCommand("get.zombie")
{
    if (!zombieId.empty())
        putParam("zombieId", zombieId);
}
