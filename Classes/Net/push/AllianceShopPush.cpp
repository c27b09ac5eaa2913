/*
 * Ignores the message it is handed and runs PENDING() alone.
 */
#include "Net/push/AllianceShopPush.h"

#include "engine/base/Log.h"

void AllianceShopPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
