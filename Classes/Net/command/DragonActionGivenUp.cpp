#include "Net/command/DragonActionGivenUp.h"

#include "engine/base/Log.h"

DragonActionGivenUp::DragonActionGivenUp(const std::string& uuid) : CommandBase("mydragon.op.giveup")
{
    putParam("uuid", uuid);
}

bool DragonActionGivenUp::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
