/*
 * Sends "olduser.give.dragon"; checkCmd alone decides the result of a reply.
 */
#include "Net/command/OldUserGetDragon.h"

#include "engine/base/Log.h"

OldUserGetDragon::OldUserGetDragon() : CommandBase("olduser.give.dragon") {}

bool OldUserGetDragon::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
