/*
 * Runs PENDING for the push and takes nothing from its message.
 */
#include "Net/push/OfficerAddPush.h"

#include "engine/base/Log.h"

void OfficerAddPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
