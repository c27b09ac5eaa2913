/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AdRewardPush.h"

#include "engine/base/Log.h"

void AdRewardPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
