/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AllianceJoinPush.h"

#include "engine/base/Log.h"

void AllianceJoinPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
