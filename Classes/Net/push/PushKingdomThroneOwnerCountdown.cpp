/*
 * Leaves the message of "push.kingdom.throne.owner.countdown" unread; the handler runs only
 * PENDING().
 */
#include "Net/push/PushKingdomThroneOwnerCountdown.h"

#include "engine/base/Log.h"

void PushKingdomThroneOwnerCountdown::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
