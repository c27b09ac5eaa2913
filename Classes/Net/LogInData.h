#pragma once

class ValueDict;

/** The way of the log-in data into the game. */
class LogInData
{
public:
    /**
     * They have come while the player was in the game, and have renewed his records in place: whoever shows
     * these looks at them again.
     */
    static constexpr const char* renewed = "msg.login.data.renewed";

    static void apply(ValueDict* data);
};
