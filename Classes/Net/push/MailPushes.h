#pragma once

class ValueDict;

/** The push "push.mail". */
class MailPush
{
public:
    static void handleResponse(ValueDict* message);
};
