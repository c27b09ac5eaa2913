/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldMarchCancelPush.h"

#include "engine/base/Log.h"

void WorldMarchCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
