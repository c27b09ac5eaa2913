#pragma once

#include "view/popup/PopupBaseView.h"

/** The gold store. */
class GoldExchangeView : public PopupBaseView
{
public:
    static GoldExchangeView* create();
};
