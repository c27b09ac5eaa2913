#pragma once

#include "view/popup/PopupBaseView.h"

/** The player's own profile. */
class GeneralsPopupView : public PopupBaseView
{
public:
    static GeneralsPopupView* create();
    void fadeOut();
};
