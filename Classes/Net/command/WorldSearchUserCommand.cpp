#include "Net/command/WorldSearchUserCommand.h"

#include "engine/base/Log.h"

WorldSearchUserCommand::WorldSearchUserCommand(const std::string& name, int page)
    : CommandBase("world.search.user")
{
    putParam("name", name);
    putParam("page", page);
}

bool WorldSearchUserCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
