/*
 * Meets the push with PENDING(), in a handler without an instance.
 */
#include "Net/push/WorldWareHouseTakeBackPush.h"

#include "engine/base/Log.h"

void WorldWareHouseTakeBackPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
