/*
 * Passes over the message and runs PENDING() as its only action.
 */
#include "Net/push/ChatRoomMsgPush.h"

#include "engine/base/Log.h"

void ChatRoomMsgPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}
