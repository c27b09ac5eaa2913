#pragma once

#include "view/popup/hud/CurrencyCounter.h"

/** The player's gold, and the way to more. */
class UIComponentGold : public CurrencyCounter
{
public:
    static UIComponentGold* create(int gold);
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onGoldBuyBtnClick(RefObject* sender, unsigned event);
};
