/*
 * Defines the UIComponent methods for quest changes and hint tips. They run PENDING() and return,
 * and no quest state is kept between the calls.
 */
#include "view/popup/UIComponent.h"

void UIComponent::onQuestStateUpdate(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::onQuestRemove(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::questBGHideAction()
{
    PENDING();
}

void UIComponent::playQusetTiAnim()
{
    PENDING();
}

void UIComponent::playQusetTiAnimFinish()
{
    PENDING();
}

void UIComponent::onShowHintTips(RefObject* /*object*/)
{
    PENDING();
}

// The data comes as an untyped pointer, so the compiler can't check it: whoever passes it and
// whoever reads it must agree on the type.
void UIComponent::showHintTips(Node* /*node*/, void* /*data*/)
{
    PENDING();
}
