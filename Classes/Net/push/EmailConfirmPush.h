#pragma once

class ValueDict;

/** The push "push.bs". */
class EmailConfirmPush
{
public:
    static void handleResponse(ValueDict* message);
};
