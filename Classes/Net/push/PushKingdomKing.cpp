/*
 * Leaves the message of "push.kingdom.king" unread; the handler runs only PENDING().
 */
#include "Net/push/PushKingdomKing.h"

#include "engine/base/Log.h"

void PushKingdomKing::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
