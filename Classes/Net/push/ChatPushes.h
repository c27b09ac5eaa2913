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
    static constexpr const char* received = "chat_ban"; // a notice without an object

    static void handleResponse(ValueDict* message);
};

/** The push "push.chat.room.msg". */
class ChatRoomMsgPush
{
public:
    static void handleResponse(ValueDict* message);
};
