/*
 * Builds the gold counter from the layout "gameUICoin" and hands its button's tap to UIComponent,
 * which decides whether gold is sold.
 */
#include "view/popup/hud/UIComponentGold.h"

#include "view/popup/hud/UIComponent.h"

UIComponentGold* UIComponentGold::create(int gold)
{
    return createWith<UIComponentGold>(&UIComponentGold::load, "gameUICoin", gold);
}

ControlHandler UIComponentGold::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGoldBtnClick", &UIComponentGold::onGoldBuyBtnClick);
}

void UIComponentGold::onGoldBuyBtnClick(RefObject* sender, unsigned event)
{
    UIComponent::getInstance()->onGoldBuyBtnClick(sender, event);
}
