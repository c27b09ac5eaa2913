/*
 * Runs PENDING() when called and lets the message go unread.
 */
#include "Net/push/ChatBanPush.h"

#include "engine/base/Log.h"

void ChatBanPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
