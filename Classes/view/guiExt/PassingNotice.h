#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

#include <string>

/**
 * What notices have in common that open near the place that was touched last, stay for a moment and leave
 * when another one comes. One that belongs to a mail takes a single tap.
 */
class PassingNotice : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** Sent by whatever wants the stage for itself. */
    static constexpr const char* removeAllHint = "removeAllHint";

    PassingNotice();
    void setMailId(const std::string& mailId) { m_mailId = mailId; }
    virtual void removeSelf(RefObject* object) = 0;
    virtual void removeAllSelf(RefObject* object) = 0;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    /** Above the last touch, or below it near the top of the screen. */
    void placeAtTouch(float verticalOffset);
    /** The height, or as much lower as keeps the notice on the screen. */
    static float fittingHeight(float y);
    /** The downloaded pictures of items, until the notice ends. */
    void useGoodsSheet();
    /** Unfolds, waits, folds up and removes itself. */
    void unfold(float seconds);

    Bound<Node> m_touchNode;
    std::string m_mailId;
};
