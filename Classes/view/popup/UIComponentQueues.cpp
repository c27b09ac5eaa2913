/*
 * Defines the UIComponent methods for the resource bar, building queues, frame effects and moving
 * a building. Show and hide, or open and cancel, come as separate methods, but no state in these
 * bodies ties the pairs together. Each body runs PENDING() alone, so an unpaired call does no harm
 * here.
 */
#include "view/popup/UIComponent.h"

void UIComponent::setFoodColor()
{
    PENDING();
}

void UIComponent::showResBar()
{
    PENDING();
}

void UIComponent::onChangeShowRes(int /*mode*/)
{
    PENDING();
}

void UIComponent::onCreateCropSceneUI()
{
    PENDING();
}

void UIComponent::onAddQueue(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::updateBuildState(bool /*show*/, int /*value*/)
{
    PENDING();
}

void UIComponent::onOpenShowBuildQueue2()
{
    PENDING();
}

void UIComponent::onGoToBuilding()
{
    PENDING();
}

void UIComponent::onShowFrameEff(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onHideFrameEff(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onShowMoveBuild(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onCancelMoveBuild()
{
    PENDING();
}

void UIComponent::onCDExpansion(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}
