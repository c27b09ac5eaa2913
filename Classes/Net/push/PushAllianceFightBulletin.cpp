/*
 * Passes over the message's content and calls nothing except PENDING.
 */
#include "Net/push/PushAllianceFightBulletin.h"

#include "engine/base/Log.h"

void PushAllianceFightBulletin::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
