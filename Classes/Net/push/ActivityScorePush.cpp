/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/ActivityScorePush.h"

#include "engine/base/Log.h"

void ActivityScorePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
