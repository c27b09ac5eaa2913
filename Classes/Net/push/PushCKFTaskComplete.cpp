/*
 * Leaves the message of "push.ckf.task.complete" unread; the handler runs only PENDING().
 */
#include "Net/push/PushCKFTaskComplete.h"

#include "engine/base/Log.h"

void PushCKFTaskComplete::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
