#pragma once

#include "view/popup/PopupBaseView.h"

/** The crystal gear. */
class LongJingStoreView : public PopupBaseView
{
public:
    static LongJingStoreView* create(int storeType, int resourceType);
};
