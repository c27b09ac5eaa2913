#pragma once

#include "view/popup/PopupBaseView.h"

/** The player's years in the game. */
class AnniversaryInfoView : public PopupBaseView
{
public:
    static AnniversaryInfoView* create();
};
