#pragma once

class ValueDict;

/** The push "push.daily.quest". */
class DailyActivePush
{
public:
    static void handleResponse(ValueDict* message);
};
