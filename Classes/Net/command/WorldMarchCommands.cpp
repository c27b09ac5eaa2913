#include "Net/command/WorldMarchCommands.h"

#include "controller/TimeUpMarchProcesser.h"

WorldResourceUpdateCommand::WorldResourceUpdateCommand(const std::string& marchUuid)
    : CommandBase("common.res.syn"), m_marchUuid(marchUuid)
{
    putParam("uuid", marchUuid);
}

bool WorldResourceUpdateCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    // Whichever march this is about, the server is answering: there is no need to ask for all of them.
    TimeUpMarchProcesser::getInstance()->removeTimeUpMarch(m_marchUuid);
    const ValueDict* params = paramsOf(reply);
    return params->has("uuid") && params->getText("uuid") == m_marchUuid && takeReply(reply, noNotice);
}
