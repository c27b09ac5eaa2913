#pragma once

#include "view/popup/PopupBaseView.h"

/** The event that pays back for purchases. */
class RepayView : public PopupBaseView
{
public:
    static RepayView* create();
};
