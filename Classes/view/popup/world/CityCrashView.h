#pragma once

#include "view/popup/PopupBaseView.h"

/** The player's city was destroyed. */
class CityCrashView : public PopupBaseView
{
public:
    static CityCrashView* create();
};
