/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldAllianceAreaPush.h"

#include "engine/base/Log.h"

void WorldAllianceAreaPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
