/*
 * Reduces handling to a PENDING() call; the message is unused.
 */
#include "Net/push/FortOpenPush.h"

#include "engine/base/Log.h"

void FortOpenPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
