#pragma once

class Button;
class Node;
class RefObject;
class Touch;

// What the signs over the city's buildings share.

/** Wobbles, and rests for so many seconds; again and again. */
void wobbleForEver(Node* node, float rest);

/**
 * The invisible button under a sign; its handler and its place are the sign's. A finger that moves on drags
 * the city, as from bare ground.
 */
Button* createSignButton();
/** Whether that finger landed on one, up to its lift: nothing else in the city takes its tap. */
bool isSignTouched(const Touch* touch);
