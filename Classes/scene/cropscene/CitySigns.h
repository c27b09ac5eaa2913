#pragma once

class Button;
class Node;

// What the signs over the city's buildings share.

/** Wobbles, and rests for so many seconds; again and again. */
void wobbleForEver(Node* node, float rest);

/** The invisible button under a sign; its handler and its place are the sign's. */
Button* createSignButton();
