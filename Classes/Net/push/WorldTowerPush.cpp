/*
 * Takes the push through a static handler that runs PENDING() alone.
 */
#include "Net/push/WorldTowerPush.h"

#include "engine/base/Log.h"

void WorldTowerPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
