#pragma once

#include "view/popup/PopupBaseView.h"

/** Buys several of an item. */
class BatchBuyItemView : public PopupBaseView
{
public:
    static BatchBuyItemView* create(int itemId, int neededCount);
};
