#pragma once

class ValueDict;

/** The push "push.kingdom.officer.cls". */
class OfficerClearPush
{
public:
    static void handleResponse(ValueDict* message);
};
