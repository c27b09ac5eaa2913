#pragma once

class ValueDict;

/** The push "push.kingdom.king". */
class PushKingdomKing
{
public:
    static void handleResponse(ValueDict* message);
};
