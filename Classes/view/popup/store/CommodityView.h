#pragma once

#include "view/popup/PopupBaseView.h"

/** The mysterious merchant. */
class CommodityView : public PopupBaseView
{
public:
    static CommodityView* create();
};
