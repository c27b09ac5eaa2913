/*
 * Answers the push with a call of PENDING, its message unused.
 */
#include "Net/push/PushAllianceScience.h"

#include "engine/base/Log.h"

void PushAllianceScience::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
