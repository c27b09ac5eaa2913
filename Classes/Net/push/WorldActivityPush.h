#pragma once

class ValueDict;

/** The push "push.act.time". */
class WorldActivityPush
{
public:
    static void handleResponse(ValueDict* message);
};
