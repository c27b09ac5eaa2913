/*
 * Answers questions about a touch and a node: whether one lies in the other, how far the finger
 * went, and whether the node can be seen.
 */
#include "Ext/GUI/TouchInside.h"

#include "engine/control/HitTest.h"
#include "engine/input/Touch.h"
#include "engine/node/Node.h"

#include <cmath>

bool isTouchInside(Node* node, Touch* touch)
{
    Node* parent = node ? node->getParent() : nullptr;
    // The bounding box is in the parent's space, so the touch is converted there; a node without a
    // parent is never hit.
    return parent && touch && !(touch->hasStoppedList() && scrollViewRound(node)) &&
           node->boundingBox().containsPoint(parent->convertToNodeSpace(touch->getLocation()));
}

bool isTap(const Touch* touch, float limit)
{
    // Checked per axis: with limit 10 a move of 10 by 10 is still a tap, though the straight
    // distance is about 14.
    return movedX(touch) <= limit && movedY(touch) <= limit;
}

float movedDistance(const Touch* touch)
{
    return touch->getLocation().distance(touch->getStartLocation());
}

float movedX(const Touch* touch)
{
    return std::abs(touch->getLocation().x - touch->getStartLocation().x);
}

float movedY(const Touch* touch)
{
    return std::abs(touch->getLocation().y - touch->getStartLocation().y);
}

bool isNodeVisible(Node* node)
{
    return node && node->isVisibleInTree();
}
