/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdTowerBuildCancelPush.h"

#include "engine/base/Log.h"

void WolrdTowerBuildCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
