#pragma once

class ValueDict;

/** The push "push.al.event". */
class AllianceEventPush
{
public:
    static void handleResponse(ValueDict* message);
};
