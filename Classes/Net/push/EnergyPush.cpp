/*
 * The handler's whole work is PENDING(); its message goes unread.
 */
#include "Net/push/EnergyPush.h"

#include "engine/base/Log.h"

void EnergyPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
