#pragma once

class ValueDict;

/** The push "push.mail": one new mail, with what it brings. */
class MailPush
{
public:
    static void handleResponse(ValueDict* message);
};
