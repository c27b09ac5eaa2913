#pragma once

#include "engine/base/RefObject.h"

class ClippingNode;
struct Point;
struct Size;

/** Clipping nodes that need no mask picture; centred on the position. */
class ClippingNodeExt : public RefObject
{
public:
    static ClippingNode* createRect(const Size& size, const Point& position);
    /** As wide as the size, round the lower-left corner of the node's box, where children are placed from. */
    static ClippingNode* createCircle(const Size& size, const Point& position);
};
