/*
 * Leaves the message of "push.kingdom.throne.owner" unread; the handler runs only PENDING().
 */
#include "Net/push/PushKingdomThroneOwne.h"

#include "engine/base/Log.h"

void PushKingdomThroneOwne::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
