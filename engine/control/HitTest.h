#pragma once

#include "engine/base/Geometry.h"

class Node;
class ScrollView;
class Touch;

/** Whether the touch lies on a rectangle of the node's own space. Nothing lies on a node scaled to nothing.
 */
bool isTouchOn(const Node* node, const Rect& rect, const Touch* touch);
/** Whether the touch lies on the node, all of its size. */
bool isTouchOn(const Node* node, const Touch* touch);
/** The innermost one that holds the node; null without one. */
ScrollView* scrollViewRound(const Node* node);
/** Whether scroll views round the node leave the place of the touch in view. */
bool isTouchUnclipped(const Node* node, const Touch* touch);
