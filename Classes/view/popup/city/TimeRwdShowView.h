#pragma once

#include "view/popup/PopupBaseView.h"

/** The reward that the port's cargo holds. */
class TimeRwdShowView : public PopupBaseView
{
public:
    static TimeRwdShowView* create();
};
