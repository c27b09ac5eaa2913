#pragma once

#include "view/popup/PopupBaseView.h"

/** Offers VIP time again when it has run out. */
class VipActiveView : public PopupBaseView
{
public:
    static VipActiveView* create();
};
