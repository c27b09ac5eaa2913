/*
 * Requests "mydragon.ls", naming a dragon only when the uuid isn't empty, and answers a reply with
 * checkCmd's verdict.
 */
#include "Net/command/TrainDragonCommand.h"

#include "engine/base/Log.h"

TrainDragonCommand::TrainDragonCommand(const std::string& uuid) : CommandBase("mydragon.ls"), m_uuid(uuid)
{
    if (!uuid.empty())
        putParam("uuid", uuid);
}

bool TrainDragonCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
