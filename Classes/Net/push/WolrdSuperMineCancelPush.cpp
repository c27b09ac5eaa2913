/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdSuperMineCancelPush.h"

#include "engine/base/Log.h"

void WolrdSuperMineCancelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
