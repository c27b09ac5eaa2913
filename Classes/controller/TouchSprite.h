#pragma once

#include "engine/input/TouchDelegate.h"
#include "engine/node/Node.h"

/**
 * Sees every touch and remembers where the last one ended: notices appear there. It only takes away taps on
 * questions and rewards that have just opened, the back key with them, and the second half of a double tap
 * that would pay once more or unasked.
 */
class TouchSprite : public Node, public TouchDelegate
{
public:
    /** To post when a tap has brought a button under the finger that pays without a question. */
    static constexpr const char* paysBelow = "msg_pays_below_finger";

    static TouchSprite* create();
    bool init() override;

    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    Point m_touchPoint;
};
