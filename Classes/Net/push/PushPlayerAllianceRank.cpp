/*
 * Leaves the message of "player.rank" unread; the handler runs only PENDING().
 */
#include "Net/push/PushPlayerAllianceRank.h"

#include "engine/base/Log.h"

void PushPlayerAllianceRank::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
