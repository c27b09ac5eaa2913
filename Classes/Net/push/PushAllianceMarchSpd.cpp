/*
 * Whatever arrives with the push stays unread; PENDING is called.
 */
#include "Net/push/PushAllianceMarchSpd.h"

#include "engine/base/Log.h"

void PushAllianceMarchSpd::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
