#pragma once

class ValueDict;

/** The push "push.al.join". */
class AllianceJoinPush
{
public:
    static void handleResponse(ValueDict* message);
};
