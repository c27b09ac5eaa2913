/*
 * Leaves the message of "push.AllianceKraken.info" unread; the handler runs only PENDING().
 */
#include "Net/push/SeaMonsterInfoPush.h"

#include "engine/base/Log.h"

void SeaMonsterInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
