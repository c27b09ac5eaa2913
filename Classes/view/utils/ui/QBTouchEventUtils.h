#pragma once

#include "engine/base/Geometry.h"

class Node;
class Touch;

/** Whether a finger hits what the player sees of a node. */
class QBTouchEventUtils
{
public:
    static bool hitTest(const Node* node, const Touch* touch);
    /** A point of the screen. A node without a size is hit where one of its children is. */
    static bool hitTest(const Node* node, const Point& point);
    static bool isVisible(const Node* node);
    /** No scroll view round the node cuts the point off. */
    static bool hitTestInView(const Node* node, const Point& point);
    /** Logs the boxes of the tree. */
    static void testRect(const Node* node, int depth);
};
