#pragma once

class ValueDict;

/** The push "push.al.leave". */
class AllianceLeavelPush
{
public:
    static void handleResponse(ValueDict* message);
};
