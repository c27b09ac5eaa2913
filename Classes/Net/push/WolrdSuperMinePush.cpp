/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WolrdSuperMinePush.h"

#include "engine/base/Log.h"

void WolrdSuperMinePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
