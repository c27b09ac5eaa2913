/*
 * A touch is claimed if it begins inside the layer's rectangle, and it posts MailRow::closeRows if
 * it also ends there; a finger that slides out before lifting closes nothing.
 */
#include "view/popup/mail/BGTouchLayer.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/TouchInside.h"
#include "view/popup/mail/MailRow.h"
#include "view/shapes/OnStage.h"

BGTouchLayer* BGTouchLayer::create(const Size& size)
{
    return createWith<BGTouchLayer>(&BGTouchLayer::init, size);
}

bool BGTouchLayer::init(const Size& size)
{
    setAnchorPoint({0, 0});
    setContentSize(size);
    touchesOnStage(this, 3, Swallow::yes);
    return true;
}

bool BGTouchLayer::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(this, touch);
}

void BGTouchLayer::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(this, touch))
        post(MailRow::closeRows);
}
