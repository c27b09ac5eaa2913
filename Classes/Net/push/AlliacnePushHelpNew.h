#pragma once

class ValueDict;

/** The push "push.al.help.new". */
class AlliacnePushHelpNew
{
public:
    static void handleResponse(ValueDict* message);
};
