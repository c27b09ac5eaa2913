/*
 * The handler leaves its message unread and only invokes PENDING().
 */
#include "Net/push/WorldMarchSpeedUpPush.h"

#include "engine/base/Log.h"

void WorldMarchSpeedUpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
