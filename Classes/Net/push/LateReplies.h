#pragma once

class ValueDict;

/**
 * The reply to a use or a purchase that no command waits for: it came after the time-out, or twice. What the
 * player has then is as true as in any other.
 */
class LateItemReply
{
public:
    static void handleResponse(ValueDict* message);
    /** Of the mysterious merchant. */
    static void handleCommodity(ValueDict* message);
};
