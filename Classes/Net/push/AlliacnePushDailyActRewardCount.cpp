/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AlliacnePushDailyActRewardCount.h"

#include "engine/base/Log.h"

void AlliacnePushDailyActRewardCount::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
