#include "engine/control/HitTest.h"

#include "engine/control/ScrollView.h"

#include <cmath>

bool isTouchOn(const Node* node, const Rect& rect, const Touch* touch)
{
    if (!touch)
        return false;
    const Affine toWorld = node->nodeToWorldTransform();
    if (std::fabs(toWorld.a * toWorld.d - toWorld.b * toWorld.c) < 1e-9f)
        return false;
    return rect.containsPoint(toWorld.inverse().apply(touch->getLocation()));
}

bool isTouchOn(const Node* node, const Touch* touch)
{
    return isTouchOn(node, {{}, node->getContentSize()}, touch);
}

bool isTouchUnclipped(const Node* node, const Touch* touch)
{
    for (const Node* outer = node->getParent(); outer; outer = outer->getParent())
    {
        const auto* view = dynamic_cast<const ScrollView*>(outer);
        if (view && !view->isTouchInView(touch))
            return false;
    }
    return true;
}
