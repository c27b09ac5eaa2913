/*
 * Calls PENDING() and makes no use of the message given.
 */
#include "Net/push/EquipScrollPush.h"

#include "engine/base/Log.h"

void EquipScrollPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
