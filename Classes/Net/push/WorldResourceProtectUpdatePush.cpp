/*
 * The handler's one step is PENDING(); its message is not read.
 */
#include "Net/push/WorldResourceProtectUpdatePush.h"

#include "engine/base/Log.h"

void WorldResourceProtectUpdatePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
