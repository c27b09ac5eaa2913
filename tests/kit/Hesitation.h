#pragma once

/**
 * What a player does before he touches anything. In a `Game` he reads a question that has just opened, as it
 * takes no answer before that; a test sets it to null for one who is hasty. The engine's tests have none.
 */
inline void (*beforeTouch)() = nullptr;
