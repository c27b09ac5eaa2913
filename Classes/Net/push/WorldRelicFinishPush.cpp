/*
 * All the handler does is invoke PENDING(), whatever the message holds.
 */
#include "Net/push/WorldRelicFinishPush.h"

#include "engine/base/Log.h"

void WorldRelicFinishPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
