#pragma once

#include "engine/input/Touch.h"

enum class TouchMode
{
    allAtOnce, // ccTouches...: after all targeted delegates, only what none swallowed
    oneByOne   // ccTouch...: each touch offered, claimed or not
};

/** Who may follow touches. Game code calls these itself too, unregistered and with a null event. */
class TouchDelegate
{
public:
    virtual ~TouchDelegate() = default;

    /** The answer claims the touch: only who claims it gets its moves and its end. */
    virtual bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) { return false; }
    virtual void ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/) {}
    virtual void ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/) {}
    virtual void ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/) {}

    /** True hides the touch from all that is drawn below this one, whatever the priorities. */
    virtual bool covers(Touch* /*touch*/) { return false; }
    /** True while its content moves by itself: the touch stops that, and nothing that lies in it is asked. */
    virtual bool isStoppedBy(Touch* /*touch*/) { return false; }

    virtual void ccTouchesBegan(const TouchSet& /*touches*/, TouchEvent* /*event*/) {}
    virtual void ccTouchesMoved(const TouchSet& /*touches*/, TouchEvent* /*event*/) {}
    virtual void ccTouchesEnded(const TouchSet& /*touches*/, TouchEvent* /*event*/) {}
    virtual void ccTouchesCancelled(const TouchSet& /*touches*/, TouchEvent* /*event*/) {}
};

/** Back and menu keys. Lower priority first; who swallows the click ends its round. */
class KeyDelegate
{
public:
    virtual ~KeyDelegate() = default;
    virtual void keyBackClicked() {}
    virtual void keyMenuClicked() {}
    virtual bool isClickSwallowed() { return false; }
    virtual int getPriority() { return 1; }
};
