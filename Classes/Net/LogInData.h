#pragma once

#include "engine/base/RefObject.h"

#include <set>
#include <string>

class ValueDict;

/**
 * The one way of the log-in data into the game. It knows whether they are due, asks for them, and applies
 * them once. They are large: in the running game one question is under way at a time. One without an answer
 * is sent again by the channel.
 */
class LogInData : public RefObject
{
public:
    /**
     * They have come while the player was in the game, and have renewed his records in place: whoever shows
     * these looks at them again.
     */
    static constexpr const char* renewed = "msg.login.data.renewed";

    static LogInData* shared();
    static void purge();

    /**
     * The game may have missed something. The data stay due until an answer has been applied, over a lost
     * line and a lost answer.
     */
    void renew();
    /** The connection has logged in by itself. The server may send them unasked, so it gets a moment. */
    void renewAfterLogIn();
    /** The player's order was not answered. He hears within a minute what has become of it. */
    void renewAfterLostOrder();
    /** Data that were asked for, or that a log-in brings, don't know what a later order costs. */
    void noteSent(const std::string& command);
    /** No answer to it has come. */
    void noteLost(const std::string& command);
    /**
     * Whether such a command was lost before the latest data. Who shows what they leave out asks for it then,
     * as the order may have gone through.
     */
    bool followLost(const std::string& command) const
    {
        return m_lost.contains(command) || m_lostBefore.contains(command);
    }
    /** Applies an answer or a push, unless the game has what it needs. */
    void take(ValueDict* data);

private:
    void askIn(double seconds);
    void ask(float unused);
    /** Its answer may take a minute. Until then the data would bring nothing new, time and again. */
    void askAfterItemOrder(float unused);

    std::set<std::string> m_lost;
    std::set<std::string> m_lostBefore; // the latest data, for panels that were covered when they came
    bool m_isDue = false;
    bool m_isOutdated = false; // an order has gone out since the data were asked for
    double m_askedAt = 0;      // on the clock that nobody turns back
};
