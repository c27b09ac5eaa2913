/*
 * Answers the defence push with PENDING(); the message stays unread.
 */
#include "Net/push/DefencePush.h"

#include "engine/base/Log.h"

void DefencePush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
