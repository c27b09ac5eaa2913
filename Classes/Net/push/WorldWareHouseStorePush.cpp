/*
 * Receives the push in a static handler that consists of PENDING().
 */
#include "Net/push/WorldWareHouseStorePush.h"

#include "engine/base/Log.h"

void WorldWareHouseStorePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
