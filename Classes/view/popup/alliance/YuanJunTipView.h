#pragma once

#include "view/popup/PopupBaseView.h"

/** The room for reinforcements in a member's city. */
class YuanJunTipView : public PopupBaseView
{
public:
    static YuanJunTipView* create(int tileIndex);
};
