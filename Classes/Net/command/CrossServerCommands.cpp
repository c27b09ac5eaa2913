#include "Net/command/CrossServerCommands.h"

#include "engine/base/Log.h"

CKFNextRoundCommand::CKFNextRoundCommand() : CommandBase("ckf.next.round") {}

bool CKFNextRoundCommand::handleRecieve(ValueDict* reply)
{
    return checkCmd(reply);
}

CSALeaveCommand::CSALeaveCommand() : CommandBase("ckf.leave") {}

bool CSALeaveCommand::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
