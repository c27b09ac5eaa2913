#pragma once

#include "view/popup/PopupBaseView.h"

/** The lucky wheel. */
class LotteryActView : public PopupBaseView
{
public:
    static LotteryActView* create(bool unused);
};
