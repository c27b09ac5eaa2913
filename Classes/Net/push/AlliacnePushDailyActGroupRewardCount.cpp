/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliacnePushDailyActGroupRewardCount.h"

#include "engine/base/Log.h"

void AlliacnePushDailyActGroupRewardCount::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
