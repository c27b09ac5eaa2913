/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldMarchPush.h"

#include "engine/base/Log.h"

void WorldMarchPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
