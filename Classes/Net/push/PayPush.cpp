/*
 * Both handlers leave their message unread and just call PENDING.
 */
#include "Net/push/PayPush.h"

#include "engine/base/Log.h"

void PayPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void PayPush::handleLimitNumResponse(ValueDict* /*message*/)
{
    PENDING();
}
