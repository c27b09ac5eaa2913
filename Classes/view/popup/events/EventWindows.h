#pragma once

class ActivityEventObj;

// Which window opens when the player taps an event. The kinds that have a window of their own stand in a
// table.

/** A row of the event list. */
void openFromRow(ActivityEventObj* event);
/** A banner above the list; null is an empty one. */
void openFromBanner(ActivityEventObj* event);
/** A row or banner that the script pack draws. */
void openFromScripted(ActivityEventObj* event);
