/*
 * Leaves the message of "push.territory.flag.update" unread; the handler runs only PENDING().
 */
#include "Net/push/TerritoryBannerPush.h"

#include "engine/base/Log.h"

void TerritoryBannerPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
