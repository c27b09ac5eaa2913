/*
 * No data are taken from the message; PENDING is called instead.
 */
#include "Net/push/PushAllianceNum.h"

#include "engine/base/Log.h"

void PushAllianceNum::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
