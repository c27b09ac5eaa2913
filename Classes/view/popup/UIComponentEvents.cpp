/*
 * Defines the UIComponent methods that take activity, pack and goods events, besides some that
 * toggle or refresh nodes. The bodies are alike: each runs PENDING() and returns, without reading
 * its argument or touching a member. They don't call one another, so no order of calls is needed
 * here. Many take a RefObject pointer and leave it unread, so null is as good as an object.
 */
#include "view/popup/UIComponent.h"

void UIComponent::resetGoldActivityBox(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::resetRandPack(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::resetPanicBuying(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::resetRepayActivity(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::setLotteryNodeVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::setTestFBNodeVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::setTestFBFlame(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::setCrossServiceNodeVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::changeMiniMapIcon()
{
    PENDING();
}

void UIComponent::resetKingsGiftNodePos()
{
    PENDING();
}

void UIComponent::setActivityStatus()
{
    PENDING();
}

void UIComponent::refreshGoodsStatus(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshInit(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::refreshUIComponent()
{
    PENDING();
}

void UIComponent::pushFeedSuccess(RefObject* /*object*/)
{
    PENDING();
}
