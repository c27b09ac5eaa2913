#pragma once

#include "view/popup/PopupBaseView.h"

/** Stamina, and where to get it. */
class StaminaInfoView : public PopupBaseView
{
public:
    static StaminaInfoView* create();
};
