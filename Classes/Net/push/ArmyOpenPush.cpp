/*
 * Calls PENDING() on arrival and takes no data from the message.
 */
#include "Net/push/ArmyOpenPush.h"

#include "engine/base/Log.h"

void ArmyOpenPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
