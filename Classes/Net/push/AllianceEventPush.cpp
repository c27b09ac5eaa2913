/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AllianceEventPush.h"

#include "engine/base/Log.h"

void AllianceEventPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
