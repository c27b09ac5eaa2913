#include "Net/command/EventCommands.h"

#include "engine/base/Log.h"

WorldActivityGetCommand::WorldActivityGetCommand() : CommandBase("act.ls") {}

bool WorldActivityGetCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
