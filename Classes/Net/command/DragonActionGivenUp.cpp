/*
 * Sends the dragon's uuid to give up its wheel action and starts the wheel afresh from the reply.
 */
#include "Net/command/DragonActionGivenUp.h"

#include "controller/DragonTurntableController.h"

DragonActionGivenUp::DragonActionGivenUp(const std::string& uuid) : CommandBase("mydragon.op.giveup")
{
    putParam("uuid", uuid);
}

bool DragonActionGivenUp::handleRecieve(ValueDict* reply)
{
    // The two zeros are gold and stamina, as giving up costs neither.
    return takeReply(
        reply,
        [](ValueDict* params)
        { DragonTurntableController::getInstance()->initTurntableBaseInfo(params, 0, 0); },
        noNotice);
}
