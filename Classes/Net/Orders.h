#pragma once

#include "Ext/CCSafeObject.h"

#include <string>
#include <string_view>
#include <vector>

class CommandBase;
class ValueDict;

/** A row of the table in `Orders.cpp`. What only asks for something mostly has none. */
struct Order
{
    /** How often a tap counts. */
    enum Taps : unsigned
    {
        /** One tap is one order: the second half of a double tap would pay, take or delete once more. */
        single = 0,
        /** He collects, spends, helps or switches several times in a quick series: each tap counts. */
        series = 1,
        /** None is sent while one with the same values waits: it would buy the next level, or claim twice. */
        once = 2,
        /** None is sent while one about the same waits, whatever it costs by now. */
        oncePer = 4,
        /** None is sent while another one waits, whatever it is about. */
        alone = 8,
        /** The player doesn't order it: he asks, or the game sends it by itself. */
        unordered = 16
    };

    constexpr Order(const char* key, unsigned howOften = single, const char* subject = nullptr,
                    const char* subjectTold = nullptr)
        : command(key), taps(howOften), asked(subject), told(subjectTold)
    {
    }

    std::string_view command;
    unsigned taps;
    const char* asked; // the parameter that says what it is about
    const char* told;  // what the answer calls that
};

/** Null when it has no row. */
const Order* findOrder(const std::string& command);

/** Whether the player orders this by a tap, and neither asks for something nor leaves it to the game. */
bool isPlayersOrder(const std::string& command);

/** Whether the second half of a double tap gives no second such order. */
bool isGivenOnceATap(const std::string& command);

/** Posted when such an order is given. */
constexpr const char* orderGiven = "msg_order_given";

/**
 * An answer has the key of its command only, so the oldest that waits takes it. But when an answer is lost or
 * late, the next one tells of a building, an item or soldiers that only a later order was about: this finds
 * the oldest order that it tells of. Null when it doesn't tell.
 */
CommandBase* findNamedOrder(const std::vector<CCSafeObject<CommandBase>>& waiting, ValueDict* reply);

/**
 * Says that nobody has answered, when the command was an order of the player's own: the end of its wait sign
 * would look like a success. A question says nothing, and no order does after a log-out or beside a dialog
 * that tells of the connection. One that never left the device can simply be given again.
 */
void tellLostOrder(const std::string& command, bool wasSent);

/** Whether the dialog is open with which the player connects anew (`NetConnection.cpp`). */
bool isNetworkDialogOpen();
