/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldMarchLosePush.h"

#include "engine/base/Log.h"

void WorldMarchLosePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
