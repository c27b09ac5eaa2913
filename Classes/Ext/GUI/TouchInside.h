#pragma once

class Node;
class Touch;

/** Whether the touch lies in the node's bounding box, edges included. A hidden node counts too. */
bool isTouchInside(Node* node, Touch* touch);
/** Whether the node and all its ancestors are visible. */
bool isNodeVisible(Node* node);
