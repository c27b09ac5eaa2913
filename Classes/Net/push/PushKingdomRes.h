#pragma once

class ValueDict;

/** The push "push.kingdom.res". */
class PushKingdomRes
{
public:
    static void handleResponse(ValueDict* message);
};
