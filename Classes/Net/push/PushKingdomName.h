#pragma once

class ValueDict;

/** The push "push.kingdom.name". */
class PushKingdomName
{
public:
    static void handleResponse(ValueDict* message);
};
