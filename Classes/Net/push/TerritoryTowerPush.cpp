/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/TerritoryTowerPush.h"

#include "engine/base/Log.h"

void TerritoryTowerPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
