#pragma once

class Node;
class Touch;

/**
 * Whether the touch lies in the node's bounding box, edges included. A hidden node counts too, but nothing in
 * a list does for a touch that has stopped one.
 */
bool isTouchInside(Node* node, Touch* touch);

// Tap or drag. Each screen has its own limit: `if (movedY(touch) >= 30) return;`
/** Whether the finger is at most that far from where it landed, along each axis. */
bool isTap(const Touch* touch, float limit);
/** How far the finger is from where it landed: in a straight line, sideways, and up or down. */
float movedDistance(const Touch* touch);
float movedX(const Touch* touch);
float movedY(const Touch* touch);

/** Whether the node and all its ancestors are visible. */
bool isNodeVisible(Node* node);
