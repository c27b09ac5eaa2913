#pragma once

#include "view/popup/PopupBaseView.h"

/** What each VIP level gives. */
class VipDetailView : public PopupBaseView
{
public:
    static VipDetailView* create();
};
