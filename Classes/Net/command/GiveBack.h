#pragma once

class ObjectCallback;

/**
 * For `setFailCallback`, in commands whose item leaves the player's bag before the reply: a refusal puts it
 * back. After a time-out only the server knows whether it was used.
 */
ObjectCallback* giveBackWhenRefused(int itemId, int count = 1);

/** "You used ...", with the item's picture. */
void tellUsed(int itemId);

/** In the order of a view that has others send it: the id of the item that it has used up. */
inline constexpr const char* takenItem = "takenItem";
