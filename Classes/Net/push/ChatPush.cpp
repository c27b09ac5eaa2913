/*
 * Makes no use of the message and simply runs PENDING().
 */
#include "Net/push/ChatPush.h"

#include "engine/base/Log.h"

void ChatPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
