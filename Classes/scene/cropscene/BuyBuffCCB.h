#pragma once

#include "view/popup/PopupBaseView.h"

/** Sells an effect for the city. */
class BuyBuffCCB : public PopupBaseView
{
public:
    static BuyBuffCCB* create();
};
