#pragma once

class ValueDict;

/** The push "push.al.help.update". */
class AlliacnePushHelpUpdate
{
public:
    static void handleResponse(ValueDict* message);
};
