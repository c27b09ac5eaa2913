#pragma once

class ValueDict;

/** The push "push.kingdom.throne.owner". */
class PushKingdomThroneOwne
{
public:
    static void handleResponse(ValueDict* message);
};
