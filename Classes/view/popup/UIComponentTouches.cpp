/*
 * Defines the click effects and touch handlers of UIComponent. ccTouchBegan refuses each touch,
 * and the other handlers change no member.
 */
#include "view/popup/UIComponent.h"

void UIComponent::showClickEff(const Point& /*point*/)
{
    PENDING();
}

void UIComponent::delClickEff(RefObject* /*tag*/)
{
    PENDING();
}

void UIComponent::createLightSprite(Node* /*node*/)
{
    PENDING();
}

bool UIComponent::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
    // By the cocos2d convention, false leaves the touch unclaimed, so it stays free for what lies
    // below the display.
    return false;
}

void UIComponent::ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/) {}

void UIComponent::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
}
