/*
 * Leaves the message of "push.leave.ckf" unread; the handler runs only PENDING().
 */
#include "Net/push/PushLeaveCrossServiceActivity.h"

#include "engine/base/Log.h"

void PushLeaveCrossServiceActivity::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
