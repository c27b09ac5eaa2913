#pragma once

class ValueDict;

/** The push "push.kingdom.throne.pic". */
class PushKingdomThronePic
{
public:
    static void handleResponse(ValueDict* message);
};
