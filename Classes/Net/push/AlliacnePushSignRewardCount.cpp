/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliacnePushSignRewardCount.h"

#include "engine/base/Log.h"

void AlliacnePushSignRewardCount::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
