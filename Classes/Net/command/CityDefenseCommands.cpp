#include "Net/command/CityDefenseCommands.h"

AddDefenseCommand::AddDefenseCommand() : CommandBase("world.user.rcd") {}

bool AddDefenseCommand::handleRecieve(ValueDict* reply)
{
    return takeReply(reply, errorHint);
}
