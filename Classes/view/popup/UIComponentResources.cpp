/*
 * Defines the UIComponent methods that receive new amounts, such as gold, and events about
 * resources, equipment and chat. The amounts come in as plain ints and aren't stored or compared
 * here, so zero and negative numbers are treated like the others. Each body runs PENDING() and
 * returns.
 */
#include "view/popup/UIComponent.h"

void UIComponent::setUserData()
{
    PENDING();
}

void UIComponent::updateGold(int /*gold*/)
{
    PENDING();
}

void UIComponent::updateLongJing(int /*crystal*/)
{
    PENDING();
}

void UIComponent::updateResStatus()
{
    PENDING();
}

void UIComponent::setOldResource()
{
    PENDING();
}

void UIComponent::onCityResoureceUpdate(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onUpdateStamine(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::updateEquipTips(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::flyAddExpEffect(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::removeFlyEffect(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::showCommonTips(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::showCommonHintTips(Node* /*node*/, void* /*data*/)
{
    PENDING();
}

void UIComponent::updateNewChatNews(int /*count*/)
{
    PENDING();
}
