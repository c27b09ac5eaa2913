#pragma once

#include "view/popup/PopupBaseView.h"

/** The reinforcements in the player's city. */
class YuanJunDetailView : public PopupBaseView
{
public:
    static YuanJunDetailView* create();
};
