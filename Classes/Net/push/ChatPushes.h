#pragma once

class ValueDict;

/** The push "push.chat". */
class ChatPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.chat.ban". */
class ChatBanPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The push "push.chat.room.msg". */
class ChatRoomMsgPush
{
public:
    static void handleResponse(ValueDict* message);
};
