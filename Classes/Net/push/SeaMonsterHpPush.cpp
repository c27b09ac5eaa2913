/*
 * Leaves the message of "push.hp.sync" unread; the handler runs only PENDING().
 */
#include "Net/push/SeaMonsterHpPush.h"

#include "engine/base/Log.h"

void SeaMonsterHpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
