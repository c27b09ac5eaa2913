#pragma once

#include "view/popup/PopupBaseView.h"

/** The travelling merchant. */
class MerchantView : public PopupBaseView
{
public:
    static MerchantView* create();
};
