#include "Net/command/TrainDragonCommands.h"

#include "controller/DragonTurntableController.h"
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

OldUserGetDragon::OldUserGetDragon() : CommandBase("olduser.give.dragon") {}

bool OldUserGetDragon::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}

DragonActionGivenUp::DragonActionGivenUp(const std::string& uuid) : CommandBase("mydragon.op.giveup")
{
    putParam("uuid", uuid);
}

bool DragonActionGivenUp::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply,
        [](ValueDict* params)
        { DragonTurntableController::getInstance()->initTurntableBaseInfo(params, 0, 0); },
        noNotice);
}
