#pragma once

class ValueDict;

/** The push "push.chat". */
class ChatPush
{
public:
    static void handleResponse(ValueDict* message);
};
