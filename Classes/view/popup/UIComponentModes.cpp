/*
 * Defines the UIComponent methods that other screens call to switch the head-up display between
 * modes, such as showPopupView followed by hideReturnBtn in AchieveFinishView. The bodies run
 * PENDING() alone, read no argument and keep no mode.
 */
#include "view/popup/UIComponent.h"

void UIComponent::showPopupView(int /*mode*/, bool /*flag*/)
{
    PENDING();
}

void UIComponent::showResourceBar(bool /*show*/)
{
    PENDING();
}

void UIComponent::hideReturnBtn()
{
    PENDING();
}

void UIComponent::setPopupTitleName(const std::string& /*title*/, const Color3B& /*color*/)
{
    PENDING();
}

void UIComponent::UIHide()
{
    PENDING();
}

void UIComponent::UIMove(bool /*back*/)
{
    PENDING();
}

void UIComponent::onSceneChanged(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::showCityFireBtn(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::checkCityFire(float /*seconds*/)
{
    PENDING();
}
