#pragma once

class ValueDict;

/** The push "push.ckf.task.complete". */
class PushCKFTaskComplete
{
public:
    static void handleResponse(ValueDict* message);
};
