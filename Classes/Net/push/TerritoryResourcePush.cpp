/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/TerritoryResourcePush.h"

#include "engine/base/Log.h"

void TerritoryResourcePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
