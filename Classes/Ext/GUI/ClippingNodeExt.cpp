/*
 * Builds clipping nodes whose stencil is a drawn polygon, either a rectangle or a circle made of
 * 100 corners. The outline is in the node's own coordinates, while the anchor centres its box on
 * the position.
 */
#include "Ext/GUI/ClippingNodeExt.h"

#include "engine/draw/ClippingNode.h"
#include "engine/draw/DrawNode.h"

#include <cmath>
#include <numbers>
#include <vector>

static ClippingNode* create(const Size& size, const Point& position, const std::vector<Point>& outline)
{
    DrawNode* stencil = DrawNode::create();
    stencil->drawPolygon(outline.data(), static_cast<int>(outline.size()), Color4F());
    ClippingNode* node = ClippingNode::create(stencil);
    node->setContentSize(size);
    node->setAnchorPoint({0.5f, 0.5f});
    node->setPosition(position);
    return node;
}

ClippingNode* ClippingNodeExt::createRect(const Size& size, const Point& position)
{
    return create(size, position, {{0, 0}, {size.width, 0}, {size.width, size.height}, {0, size.height}});
}

ClippingNode* ClippingNodeExt::createCircle(const Size& size, const Point& position)
{
    constexpr int corners = 100;
    std::vector<Point> outline;
    for (int i = 0; i < corners; ++i)
    {
        const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / corners;
        // Only the width sets the radius. A width of 200 puts corner 0 at (100, 0) and corner 25
        // at (0, 100).
        outline.push_back(Point(std::cos(angle), std::sin(angle)) * (size.width / 2));
    }
    return create(size, position, outline);
}
