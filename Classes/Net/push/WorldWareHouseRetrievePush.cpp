/*
 * Answers the push with PENDING() alone, through a static handler.
 */
#include "Net/push/WorldWareHouseRetrievePush.h"

#include "engine/base/Log.h"

void WorldWareHouseRetrievePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
