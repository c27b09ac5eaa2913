#pragma once

class ValueDict;

/** The push "push.rally.point". */
class AlliacneMarkLinePush
{
public:
    static void handleResponse(ValueDict* message);
};
