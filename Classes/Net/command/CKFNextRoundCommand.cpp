/*
 * Sends "ckf.next.round" without parameters and returns checkCmd's verdict on the reply.
 */
#include "Net/command/CKFNextRoundCommand.h"

CKFNextRoundCommand::CKFNextRoundCommand() : CommandBase("ckf.next.round") {}

bool CKFNextRoundCommand::handleRecieve(ValueDict* reply)
{
    return checkCmd(reply);
}
