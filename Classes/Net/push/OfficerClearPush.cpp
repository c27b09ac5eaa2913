/*
 * Only calls PENDING; what the message holds is not looked at.
 */
#include "Net/push/OfficerClearPush.h"

#include "engine/base/Log.h"

void OfficerClearPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
