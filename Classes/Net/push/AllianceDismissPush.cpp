/*
 * Takes a push and reads nothing of its message.
 */
#include "Net/push/AllianceDismissPush.h"

#include "engine/base/Log.h"

void AllianceDismissPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
