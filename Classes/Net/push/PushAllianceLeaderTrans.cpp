/*
 * Makes one call, to PENDING, whatever the message contains.
 */
#include "Net/push/PushAllianceLeaderTrans.h"

#include "engine/base/Log.h"

void PushAllianceLeaderTrans::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
