#pragma once

class ValueDict;

/** The push "push.al.update". */
class PushAllianceUpdate
{
public:
    static void handleResponse(ValueDict* message);
};
