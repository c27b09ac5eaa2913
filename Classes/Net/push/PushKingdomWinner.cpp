/*
 * Leaves the message of "push.kingdom.winner" unread; the handler runs only PENDING().
 */
#include "Net/push/PushKingdomWinner.h"

#include "engine/base/Log.h"

void PushKingdomWinner::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
