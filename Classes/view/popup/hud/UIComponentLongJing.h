#pragma once

#include "view/popup/hud/CurrencyCounter.h"

/** The player's dragon crystals. */
class UIComponentLongJing : public CurrencyCounter
{
public:
    static UIComponentLongJing* create(int crystals);
};
