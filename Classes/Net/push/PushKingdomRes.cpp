/*
 * Leaves the message of "push.kingdom.res" unread; the handler runs only PENDING().
 */
#include "Net/push/PushKingdomRes.h"

#include "engine/base/Log.h"

void PushKingdomRes::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
