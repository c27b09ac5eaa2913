/*
 * Ignores the message's content and does nothing but run PENDING().
 */
#include "Net/push/EmailConfirmPush.h"

#include "engine/base/Log.h"

void EmailConfirmPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
