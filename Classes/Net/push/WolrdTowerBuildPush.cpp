/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdTowerBuildPush.h"

#include "engine/base/Log.h"

void WolrdTowerBuildPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
