/*
 * Nothing is taken from the message; the handler only invokes PENDING().
 */
#include "Net/push/WorldRefreshPush.h"

#include "engine/base/Log.h"

void WorldRefreshPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
