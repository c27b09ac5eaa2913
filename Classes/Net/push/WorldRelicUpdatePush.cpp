/*
 * The handler invokes PENDING() and makes no use of its message.
 */
#include "Net/push/WorldRelicUpdatePush.h"

#include "engine/base/Log.h"

void WorldRelicUpdatePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
