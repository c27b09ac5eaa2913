/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldAllianceRefreshPush.h"

#include "engine/base/Log.h"

void WorldAllianceRefreshPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
