#include "Net/command/DragonCommands.h"

#include "controller/DragonTurntableController.h"

DragonActionGivenUp::DragonActionGivenUp(const std::string& dragonUuid) : CommandBase("mydragon.op.giveup")
{
    putParam("uuid", dragonUuid);
}

bool DragonActionGivenUp::handleRecieve(ValueDict* reply)
{
    return takeReply(
        reply, [](ValueDict* params)
        { DragonTurntableController::getInstance()->initTurntableBaseInfo(params, 0, 0); }, noNotice);
}
