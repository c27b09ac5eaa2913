/*
 * Declares a static handler, so the push is taken without an object.
 */
#pragma once

class ValueDict;

/** The push "push.kingdom.throne.owner.countdown". */
class PushKingdomThroneOwnerCountdown
{
public:
    static void handleResponse(ValueDict* message);
};
