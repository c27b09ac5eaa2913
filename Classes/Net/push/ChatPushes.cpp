#include "Net/push/ChatPushes.h"

#include "Net/push/PushBase.h"
#include "engine/base/Log.h"

void ChatPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void ChatBanPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

void ChatRoomMsgPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.chat", ChatPush::handleResponse},
    {"push.chat.ban", ChatBanPush::handleResponse},
    {"push.chat.room.msg", ChatRoomMsgPush::handleResponse},
};
