#pragma once

class ValueDict;

/** The push "push.achieve.complete". */
class AchieveCompletePush
{
public:
    static void handleResponse(ValueDict* message);
};
