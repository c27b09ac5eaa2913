#pragma once

#include "view/popup/PopupBaseView.h"

/** Chooses the player's country. */
class FlagSettingView : public PopupBaseView
{
public:
    static FlagSettingView* create();
};
