#pragma once

/**
 * Whether the player has left the game for a store or a page outside it: he comes back to what he has left,
 * and not to a new log-in. The functions that open one say so themselves, their callers needn't.
 */
namespace OuterPage
{
/** When nothing has covered the game a few seconds later, there is none. */
void open();
void openStore();
/** The payment has ended, and the way back begins. */
void closeStore();
/** No store has opened. */
void stay();

/** He comes from elsewhere: all popups close, and none opens another as it goes. */
void closePopups();
/** Also true during a log-out. */
bool isClosingPopups();
} // namespace OuterPage
