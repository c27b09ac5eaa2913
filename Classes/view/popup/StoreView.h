#pragma once

#include "view/popup/PopupBaseView.h"

/** The shop and the bag. */
class StoreView : public PopupBaseView
{
public:
    static StoreView* create(int storeType, int resourceType);
};
