#pragma once

#include "engine/input/TouchDelegate.h"
#include "engine/node/Node.h"

class PopupBaseView;

/**
 * Sees every touch and remembers where the last one ended: notices appear there. It only takes away the
 * second half of a double tap on what has just opened or closed a popup, given an order or given way to
 * another button, and taps on a question that has just opened.
 */
class TouchSprite : public Node, public TouchDelegate
{
public:
    /** To post when a tap has put another button under the finger. Rows that move up stay free, but for those
        that a tap deletes: players tap through a list quickly. */
    static constexpr const char* otherBelow = "msg_other_below_finger";

    static TouchSprite* create();
    /** Whether a tap on it may cost something: it takes none in its first half second. */
    static bool isQuestion(const PopupBaseView* popup);
    bool init() override;

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    Point m_touchPoint;
};
