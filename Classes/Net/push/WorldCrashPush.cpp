/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldCrashPush.h"

#include "engine/base/Log.h"

void WorldCrashPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
