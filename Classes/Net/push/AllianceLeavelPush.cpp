/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AllianceLeavelPush.h"

#include "engine/base/Log.h"

void AllianceLeavelPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
