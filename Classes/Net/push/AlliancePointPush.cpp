/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliancePointPush.h"

#include "engine/base/Log.h"

void AlliancePointPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
