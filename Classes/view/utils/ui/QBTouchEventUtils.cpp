/*
 * Decides in steps whether a point hits a node: it must be visible, no scroll view may cut the
 * point off, and then its own box or, for a node without an area, its children decide. The
 * children go through the same steps.
 */
#include "view/utils/ui/QBTouchEventUtils.h"

#include "engine/base/Log.h"
#include "engine/control/ScrollView.h"
#include "engine/input/Touch.h"

#include <algorithm>

namespace
{
// The edges count as inside, so a size of zero still holds the point 0, 0.
bool isWithin(const Size& size, const Point& place)
{
    return place.x >= 0 && place.y >= 0 && place.x <= size.width && place.y <= size.height;
}
} // namespace

bool QBTouchEventUtils::hitTest(const Node* node, const Touch* touch)
{
    return touch && hitTest(node, touch->getLocation());
}

bool QBTouchEventUtils::hitTest(const Node* node, const Point& point)
{
    // The null test comes first, as `isVisible` uses the node unasked.
    if (!node || !isVisible(node) || !hitTestInView(node, point))
        return false;
    const Size size = node->boundingBox().size;
    if (isWithin(size, node->convertToNodeSpace(point)))
        return true;
    // A node with an area that was missed is final: children that stick out of it are not tried.
    if (size.width > 0 && size.height > 0)
        return false;
    return std::ranges::any_of(node->getChildren(), [&](const Node* child) { return hitTest(child, point); });
}

bool QBTouchEventUtils::isVisible(const Node* node)
{
    return node->isVisibleInTree();
}

bool QBTouchEventUtils::hitTestInView(const Node* node, const Point& point)
{
    // Begins with the node itself, so a scroll view is also held to its own view size.
    for (; node; node = node->getParent())
    {
        const auto* view = dynamic_cast<const ScrollView*>(node);
        if (view && !isWithin(view->getViewSize(), view->convertToNodeSpace(point)))
            return false;
    }
    return true;
}

void QBTouchEventUtils::testRect(const Node* node, int depth)
{
    const Rect box = node->boundingBox();
    LOG_INFO("[%d] QBTouchEventUtils::testRect(%f, %f, %f, %f)", depth, static_cast<double>(box.origin.x),
             static_cast<double>(box.origin.y), static_cast<double>(box.size.width),
             static_cast<double>(box.size.height));
    for (const Node* child : node->getChildren())
        testRect(child, depth + 1);
}
