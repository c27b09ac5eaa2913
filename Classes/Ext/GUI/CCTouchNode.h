#pragma once

#include "engine/node/Node.h"

class Touch;

/** Feels touches in a diamond round its position, whatever its content's size. */
class CCTouchNode : public Node
{
public:
    using Node::init;
    bool init(float width, float height);
    /** The diamond's edge counts too. */
    bool touchedInside(Touch* touch);

private:
    float m_width = 0;
    float m_height = 0;
};
