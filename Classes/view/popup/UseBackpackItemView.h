#pragma once

#include "view/popup/PopupBaseView.h"

/** Uses an item, or buys and uses it. */
class UseBackpackItemView : public PopupBaseView
{
public:
    static UseBackpackItemView* create(int itemId);
};
