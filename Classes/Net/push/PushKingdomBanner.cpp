/*
 * Leaves the message of "push.kingdom.banner" unread; the handler runs only PENDING().
 */
#include "Net/push/PushKingdomBanner.h"

#include "engine/base/Log.h"

void PushKingdomBanner::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
