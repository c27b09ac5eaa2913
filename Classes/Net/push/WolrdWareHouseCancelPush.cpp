/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdWareHouseCancelPush.h"

#include "engine/base/Log.h"

void WolrdWareHouseCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
