#pragma once

class ValueDict;

/** The push "push.score.update". */
class ActivityScorePush
{
public:
    static void handleResponse(ValueDict* message);
};
