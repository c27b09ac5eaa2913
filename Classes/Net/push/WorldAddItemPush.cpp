/*
 * The handler leaves its message unread and consists of PENDING() alone.
 */
#include "Net/push/WorldAddItemPush.h"

#include "engine/base/Log.h"

void WorldAddItemPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
