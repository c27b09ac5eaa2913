#pragma once

class Node;

/**
 * What a player does before he touches anything. In a `Game` he reads a question or rewards that have just
 * opened, as they take no tap earlier. Who aims at a node that isn't in such a popup has not seen it: two
 * touches on the node that opens it are a double tap. Of a bare point (null) nobody knows what it was aimed
 * at, so he reads first. A test sets this to null for a player who is always hasty. The engine's tests have
 * none.
 */
inline void (*beforeTouch)(const Node* aim) = nullptr;
