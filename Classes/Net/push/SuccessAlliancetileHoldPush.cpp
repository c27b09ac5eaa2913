/*
 * Leaves the message of "success.alliancetile.hold.push" unread; the handler runs only PENDING().
 */
#include "Net/push/SuccessAlliancetileHoldPush.h"

#include "engine/base/Log.h"

void SuccessAlliancetileHoldPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
