/*
 * Leaves the message's data unread and does nothing beyond calling PENDING.
 */
#include "Net/push/MailPush.h"

#include "engine/base/Log.h"

void MailPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
