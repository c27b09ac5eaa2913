#pragma once

#include "view/popup/PopupBaseView.h"

/** The running effects of items. */
class ItemStatusView : public PopupBaseView
{
public:
    static ItemStatusView* create();
};
