/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldAllianceAreaCancelPush.h"

#include "engine/base/Log.h"

void WorldAllianceAreaCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
