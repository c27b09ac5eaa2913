/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/TerritoryWarehousePush.h"

#include "engine/base/Log.h"

void TerritoryWarehousePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
