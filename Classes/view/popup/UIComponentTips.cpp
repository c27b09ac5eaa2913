/*
 * Defines the UIComponent methods for tips, the drop-down list, the crow and the dragon panels.
 * Several form show, add and remove groups, in an older and a New variant, yet the bodies don't
 * call each other and share no state. Each runs PENDING() and returns, so the order of calls makes
 * no difference here.
 */
#include "view/popup/UIComponent.h"

void UIComponent::onHideComponent(bool /*hide*/)
{
    PENDING();
}

void UIComponent::setSerchCoordState()
{
    PENDING();
}

void UIComponent::setServerText(int /*serverId*/)
{
    PENDING();
}

void UIComponent::setFavoriteIconVisible(bool /*show*/)
{
    PENDING();
}

void UIComponent::delayShowTip(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showAllianceTip()
{
    PENDING();
}

void UIComponent::addAllianceTip(float /*seconds*/)
{
    PENDING();
}

void UIComponent::removeAllianceTip(float /*seconds*/)
{
    PENDING();
}

void UIComponent::showAllianceTipNew()
{
    PENDING();
}

void UIComponent::addAllianceTipNew(float /*seconds*/)
{
    PENDING();
}

void UIComponent::removeAllianceTipNew(float /*seconds*/)
{
    PENDING();
}

void UIComponent::initDownListData()
{
    PENDING();
}

void UIComponent::showDownList()
{
    PENDING();
}

void UIComponent::hideDownList()
{
    PENDING();
}

// As in showHintTips, the untyped pointer carries no type that could be checked, so the sender and
// this method have to agree on it.
void UIComponent::listNdCallBack(Node* /*node*/, void* /*data*/)
{
    PENDING();
}

void UIComponent::refreshAllTipsNum()
{
    PENDING();
}

void UIComponent::playAllTimesLoop()
{
    PENDING();
}

void UIComponent::playCrowFlyAnimation()
{
    PENDING();
}

void UIComponent::showCrowNode()
{
    PENDING();
}

void UIComponent::checkAddDragonGetTips()
{
    PENDING();
}

void UIComponent::delayShowDragonGetPanel()
{
    PENDING();
}

void UIComponent::playDragonGetUnLockView()
{
    PENDING();
}

void UIComponent::playDragonGetView()
{
    PENDING();
}

void UIComponent::onGetDragonCloseSelf()
{
    PENDING();
}
