/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldMarchAddPush.h"

#include "engine/base/Log.h"

void WorldMarchAddPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
