#pragma once

#include "view/popup/PopupBaseView.h"

/** The card lottery. */
class LotteryAct2View : public PopupBaseView
{
public:
    static LotteryAct2View* create();
};
