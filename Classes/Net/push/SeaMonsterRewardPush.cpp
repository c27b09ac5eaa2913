/*
 * Leaves the message of "push.kraken.reward" unread; the handler runs only PENDING().
 */
#include "Net/push/SeaMonsterRewardPush.h"

#include "engine/base/Log.h"

void SeaMonsterRewardPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
