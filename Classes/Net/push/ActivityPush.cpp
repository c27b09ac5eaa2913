/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/ActivityPush.h"

#include "engine/base/Log.h"

void ActivityPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
