#pragma once

#include "view/popup/PopupBaseView.h"

/** The tasks of the day. */
class DailyActiveView : public PopupBaseView
{
public:
    static DailyActiveView* create();
};
