/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldAddGhost.h"

#include "engine/base/Log.h"

void WorldAddGhost::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
