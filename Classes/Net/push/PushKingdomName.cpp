/*
 * Leaves the message of "push.kingdom.name" unread; the handler runs only PENDING().
 */
#include "Net/push/PushKingdomName.h"

#include "engine/base/Log.h"

void PushKingdomName::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
