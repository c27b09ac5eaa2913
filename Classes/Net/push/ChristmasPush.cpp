/*
 * Does no more than run PENDING(); the message stays unread.
 */
#include "Net/push/ChristmasPush.h"

#include "engine/base/Log.h"

void ChristmasPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
