/*
 * Tests touches against nodes by taking the touch back into the node's own space, so rotation and
 * scale count, and checks the scroll views around a node for clipping.
 */
#include "engine/control/HitTest.h"

#include "engine/control/ScrollView.h"

#include <cmath>

bool isTouchOn(const Node* node, const Rect& rect, const Touch* touch)
{
    if (!touch)
        return false;
    const Affine toWorld = node->nodeToWorldTransform();
    // A node scaled to 0 has a zero determinant and no inverse, so it can't be hit.
    if (std::fabs(toWorld.a * toWorld.d - toWorld.b * toWorld.c) < 1e-9f)
        return false;
    return rect.containsPoint(toWorld.inverse().apply(touch->getLocation()));
}

bool isTouchOn(const Node* node, const Touch* touch)
{
    return isTouchOn(node, {{}, node->getContentSize()}, touch);
}

ScrollView* scrollViewRound(const Node* node)
{
    for (Node* outer = node->getParent(); outer; outer = outer->getParent())
    {
        if (auto* view = dynamic_cast<ScrollView*>(outer))
            return view;
    }
    return nullptr;
}

bool isTouchUnclipped(const Node* node, const Touch* touch)
{
    // Each step starts from the view just found, so nested views must all contain the touch; with
    // none around, it is unclipped.
    for (const ScrollView* view = scrollViewRound(node); view; view = scrollViewRound(view))
    {
        if (!view->isTouchInView(touch))
            return false;
    }
    return true;
}
