#pragma once

#include "view/popup/PopupBaseView.h"

/** The alliance's shop and the player's bag. */
class AllianceShopView : public PopupBaseView
{
public:
    static AllianceShopView* create(int page, int resource);
};
