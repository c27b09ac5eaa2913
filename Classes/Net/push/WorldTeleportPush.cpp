/*
 * Whatever the message says, the handler does nothing but invoke PENDING().
 */
#include "Net/push/WorldTeleportPush.h"

#include "engine/base/Log.h"

void WorldTeleportPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
