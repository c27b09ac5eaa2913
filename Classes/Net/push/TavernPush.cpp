/*
 * Leaves the message of "tavern.push" unread; the handler runs only PENDING().
 */
#include "Net/push/TavernPush.h"

#include "engine/base/Log.h"

void TavernPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
