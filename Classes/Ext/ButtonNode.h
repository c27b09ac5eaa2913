/*
 * Declares a touch area whose behaviour is set by callbacks instead of subclasses. The ccTouch
 * methods look up the callbacks and the touch size when a touch arrives, so these can change at
 * any time. Priority and swallow flag are handed over at registration, and their setters therefore
 * register the node anew.
 */
#pragma once

#include "Ext/CCCommonUtils.h"
#include "engine/input/TouchDelegate.h"
#include "engine/node/Node.h"

#include <functional>

/**
 * Takes the touches of a rectangle that is centred on its position, whatever its anchor, size and scale. For
 * each phase either a full callback takes over, or the node looks where the finger is and tells the "do"
 * callback whether that is inside.
 */
class CCCommonUtils::ButtonNode : public Node, public TouchDelegate
{
public:
    using BeganCallback = std::function<bool(ButtonNode*, Touch*, TouchEvent*)>;
    using TouchCallback = std::function<void(ButtonNode*, Touch*, TouchEvent*)>;
    using InsideCallback = std::function<void(bool inside)>;

    /* The node is autoreleased, so the caller must add it to a parent or retain it to keep it.
       Null when init fails. */
    static ButtonNode* create(const Size& touchSize);
    using Node::init;
    /* This overload would hide the init without arguments, were it not for the using declaration
       above. */
    bool init(const Size& touchSize);

    /* Takes effect at once on stage, otherwise with the next onEnter. The same value again changes
       nothing. */
    void setPriority(int priority);
    void setSwallow(bool swallow);
    /** Registers anew while on stage. */
    void resetTouch();
    /** Edges are outside. */
    bool isTouchInNode(Touch* touch) const;

    virtual Size getTouchSize() { return m_touchSize; }
    /* Needs no new registration, as isTouchInNode reads the size for each touch. */
    virtual void setTouchSize(const Size& size) { m_touchSize = size; }
    virtual bool getSwallow() { return m_swallow; }
    virtual int getPriority() { return m_priority; }
    virtual BeganCallback getTouchBegan() { return m_touchBegan; }
    /* Once set, its result alone decides whether the touch is taken: the rectangle is not tested,
       and the "do" callback for the beginning is not called. */
    virtual void setTouchBegan(const BeganCallback& callback) { m_touchBegan = callback; }
    virtual TouchCallback getTouchMoved() { return m_touchMoved; }
    virtual void setTouchMoved(const TouchCallback& callback) { m_touchMoved = callback; }
    virtual TouchCallback getTouchEnded() { return m_touchEnded; }
    virtual void setTouchEnded(const TouchCallback& callback) { m_touchEnded = callback; }
    virtual TouchCallback getTouchCancelled() { return m_touchCancelled; }
    virtual void setTouchCancelled(const TouchCallback& callback) { m_touchCancelled = callback; }
    virtual InsideCallback getTouchDoBegin() { return m_touchDoBegin; }
    /* Called only for a touch that begins inside, so its argument is always true. */
    virtual void setTouchDoBegin(const InsideCallback& callback) { m_touchDoBegin = callback; }
    virtual InsideCallback getTouchDoMove() { return m_touchDoMove; }
    /* Hears of moves outside the rectangle too, with false. The callbacks for end and cancel work
       likewise, so a click handler must look at its argument. */
    virtual void setTouchDoMove(const InsideCallback& callback) { m_touchDoMove = callback; }
    virtual InsideCallback getTouchDoEnd() { return m_touchDoEnd; }
    virtual void setTouchDoEnd(const InsideCallback& callback) { m_touchDoEnd = callback; }
    virtual InsideCallback getTouchDoCancel() { return m_touchDoCancel; }
    virtual void setTouchDoCancel(const InsideCallback& callback) { m_touchDoCancel = callback; }

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    /* For the phases after the beginning. When both callbacks are set, only the full one is
       called. */
    void follow(TouchCallback callback, InsideCallback doCallback, Touch* touch, TouchEvent* event);

    /* The whole extent in the parent's units, of which half lies on each side of the position. */
    Size m_touchSize;
    bool m_swallow = false;
    int m_priority = 1;
    /* Any of the callbacks may be empty; a phase with neither kind set passes without effect. */
    BeganCallback m_touchBegan;
    TouchCallback m_touchMoved;
    TouchCallback m_touchEnded;
    TouchCallback m_touchCancelled;
    InsideCallback m_touchDoBegin;
    InsideCallback m_touchDoMove;
    InsideCallback m_touchDoEnd;
    InsideCallback m_touchDoCancel;
};
