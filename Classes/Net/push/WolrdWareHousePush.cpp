/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdWareHousePush.h"

#include "engine/base/Log.h"

void WolrdWareHousePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
