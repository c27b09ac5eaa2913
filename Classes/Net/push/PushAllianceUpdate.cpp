/*
 * Ignores the message that comes in and calls PENDING alone.
 */
#include "Net/push/PushAllianceUpdate.h"

#include "engine/base/Log.h"

void PushAllianceUpdate::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
