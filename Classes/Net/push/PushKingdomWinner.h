#pragma once

class ValueDict;

/** The push "push.kingdom.winner". */
class PushKingdomWinner
{
public:
    static void handleResponse(ValueDict* message);
};
