/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldActivityPush.h"

#include "engine/base/Log.h"

void WorldActivityPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
