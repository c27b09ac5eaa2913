#pragma once

class ValueDict;

/** The push "push.chat.ban". */
class ChatBanPush
{
public:
    static void handleResponse(ValueDict* message);
};
