#pragma once

class Node;

/** One firework somewhere on the screen; it stays in the view until that closes. */
void addFirework(Node* view);
