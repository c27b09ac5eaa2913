#pragma once

class ValueDict;

/** The push "push.alliance.num". */
class PushAllianceNum
{
public:
    static void handleResponse(ValueDict* message);
};
