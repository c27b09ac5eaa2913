/*
 * Answers the push with PENDING() and does not look at the message.
 */
#include "Net/push/BeenAttackedPush.h"

#include "engine/base/Log.h"

void BeenAttackedPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
