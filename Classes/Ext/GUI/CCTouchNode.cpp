/*
 * Tests whether a touch lies in a diamond that scales with the node.
 */
#include "Ext/GUI/CCTouchNode.h"

#include "engine/input/Touch.h"

#include <cmath>

bool CCTouchNode::init(float width, float height)
{
    m_width = width;
    m_height = height;
    return true;
}

bool CCTouchNode::touchedInside(Touch* touch)
{
    if (!isVisible() || !getParent() || !touch)
        return false;
    const Point away = getParent()->convertToNodeSpace(touch->getLocation()) - getPosition();
    const float halfWidth = m_width / 2 * getScaleX();
    const float halfHeight = m_height / 2 * getScaleY();
    const float x = std::fabs(away.x);
    const float y = std::fabs(away.y);
    // The edge is where x / halfWidth + y / halfHeight is 1, written without division. Halves of
    // 50 and 20 allow y up to 10 at x 25.
    return x <= halfWidth && y <= halfHeight && halfHeight * (halfWidth - x) >= halfWidth * y;
}
