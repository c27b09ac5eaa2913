#pragma once

// What the player's stamina items give him. A full bar takes no more: the rest of an item is lost.

bool isStaminaItem(int itemId);
int missingStamina();
int staminaOf(int itemId);
/** How many do their whole work before the bar is full, yet at least one. */
int usefulStaminaItems(int itemId);
/** Whether a part of a single one would be lost; never for other items, nor at a full bar, which takes none.
 */
bool wastesStamina(int itemId);
