/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldMarchDeletePush.h"

#include "engine/base/Log.h"

void WorldMarchDeletePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
