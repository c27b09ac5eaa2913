/*
 * Needs nothing from the message; the handler runs PENDING() and returns.
 */
#include "Net/push/ArmyInfoPush.h"

#include "engine/base/Log.h"

void ArmyInfoPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
