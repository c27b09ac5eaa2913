#pragma once

#include "view/popup/PopupBaseView.h"

/** The flash sale. */
class PanicBuyingView : public PopupBaseView
{
public:
    static PanicBuyingView* create();
};
