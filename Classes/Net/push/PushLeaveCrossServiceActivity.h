#pragma once

class ValueDict;

/** The push "push.leave.ckf". */
class PushLeaveCrossServiceActivity
{
public:
    static void handleResponse(ValueDict* message);
};
