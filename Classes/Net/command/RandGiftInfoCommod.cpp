/*
 * Sends a request without parameters and leaves the verdict on the reply to `checkCmd`.
 */
#include "Net/command/RandGiftInfoCommod.h"

#include "engine/base/Log.h"

RandGiftInfoCommod::RandGiftInfoCommod() : CommandBase("req.randgift.info") {}

bool RandGiftInfoCommod::handleRecieve(ValueDict* reply)
{
    PENDING();
    return checkCmd(reply);
}
