#include "Net/command/DragonTurntableCommands.h"

#include "engine/base/Log.h"

DragonTurntableCommand::DragonTurntableCommand(const std::string& uuid) : CommandBase("mydragon.random.info")
{
    putParam("uuid", uuid);
}

bool DragonTurntableCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
