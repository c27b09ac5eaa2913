#pragma once

#include "view/popup/PopupBaseView.h"

/** The wishing pool. */
class SacrificePopUpView : public PopupBaseView
{
public:
    static SacrificePopUpView* create();
};
