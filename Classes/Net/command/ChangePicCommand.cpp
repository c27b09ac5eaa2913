/*
 * Sends the chosen picture as "pic"; handleRecieve returns checkCmd's result for the reply.
 */
#include "Net/command/ChangePicCommand.h"

#include "engine/base/Log.h"

ChangePicCommand::ChangePicCommand(const std::string& pic) : CommandBase("pic.change"), m_pic(pic)
{
    putParam("pic", pic);
}

bool ChangePicCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
