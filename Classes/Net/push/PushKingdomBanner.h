#pragma once

class ValueDict;

/** The push "push.kingdom.banner". */
class PushKingdomBanner
{
public:
    static void handleResponse(ValueDict* message);
};
