/*
 * Leaves the message of "push.territory.update" unread; the handler runs only PENDING().
 */
#include "Net/push/TerritoryInformationPush.h"

#include "engine/base/Log.h"

void TerritoryInformationPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
