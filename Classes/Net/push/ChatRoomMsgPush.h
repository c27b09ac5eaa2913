#pragma once

class ValueDict;

/** The push "push.chat.room.msg". */
class ChatRoomMsgPush
{
public:
    static void handleResponse(ValueDict* message);
};
