#pragma once

#include "view/popup/PopupBaseView.h"

/** The month cards. */
class MonthCardView : public PopupBaseView
{
public:
    static MonthCardView* create();
};
