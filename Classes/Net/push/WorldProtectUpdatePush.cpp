/*
 * The message goes unread, and the handler only invokes PENDING().
 */
#include "Net/push/WorldProtectUpdatePush.h"

#include "engine/base/Log.h"

void WorldProtectUpdatePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
