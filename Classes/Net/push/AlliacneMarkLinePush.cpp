/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliacneMarkLinePush.h"

#include "engine/base/Log.h"

void AlliacneMarkLinePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
