/*
 * Defines the UIComponent methods for the clock, the watch check and leaving a cross-server round.
 * They run PENDING() alone; leaveCKFServer, leaveCKFconfirm and leaveCKF don't lead into each
 * other here.
 */
#include "view/popup/UIComponent.h"

void UIComponent::updateTime(float /*seconds*/)
{
    PENDING();
}

void UIComponent::checkWatchInfo(float /*seconds*/)
{
    PENDING();
}

void UIComponent::crossServerTip()
{
    PENDING();
}

void UIComponent::continueNextRound()
{
    PENDING();
}

void UIComponent::cancelTipNextRound()
{
    PENDING();
}

void UIComponent::leaveCKFServer(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::leaveCKFconfirm()
{
    PENDING();
}

void UIComponent::leaveCKF()
{
    PENDING();
}
