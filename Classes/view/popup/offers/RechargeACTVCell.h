#pragma once

#include "view/popup/PopupBaseView.h"

/** An offer that fills the screen. */
class RechargeACTVCell : public PopupBaseView
{
public:
    static RechargeACTVCell* create(int kind);
    static RechargeACTVCell* createDailyRwd(int kind);
};
