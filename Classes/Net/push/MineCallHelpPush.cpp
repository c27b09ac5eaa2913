/*
 * Touches no field of the message and makes a single call, to PENDING.
 */
#include "Net/push/MineCallHelpPush.h"

#include "engine/base/Log.h"

void MineCallHelpPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
