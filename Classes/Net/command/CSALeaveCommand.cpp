/*
 * Sends "ckf.leave" without parameters; handleRecieve returns what checkCmd says.
 */
#include "Net/command/CSALeaveCommand.h"

#include "engine/base/Log.h"

CSALeaveCommand::CSALeaveCommand() : CommandBase("ckf.leave") {}

bool CSALeaveCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
