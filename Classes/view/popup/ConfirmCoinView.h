#pragma once

#include "view/popup/PopupBaseView.h"

/** The player is short of gold. */
class ConfirmCoinView : public PopupBaseView
{
public:
    static ConfirmCoinView* create();
};
