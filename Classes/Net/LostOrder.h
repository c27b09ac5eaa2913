#pragma once

#include <string>

/** Whether the player orders this by a tap, and neither asks for something nor leaves it to the game. */
bool isPlayersOrder(const std::string& command);

/**
 * Whether one tap gives one such order: the second half of a double tap would pay, take or delete once more.
 * Of the other orders a player gives a quick series on purpose, and each of them counts.
 */
bool isGivenOnceATap(const std::string& command);

/** Posted when such an order is given. */
constexpr const char* orderGiven = "msg_order_given";

/**
 * Says that nobody has answered, when the command was an order of the player's own: the end of its wait sign
 * would look like a success. A question says nothing, and no order does after a log-out or beside a dialog
 * that tells of the connection. One that never left the device can simply be given again.
 */
void tellLostOrder(const std::string& command, bool wasSent);

/** Whether the dialog is open with which the player connects anew (`NetConnection.cpp`). */
bool isNetworkDialogOpen();
