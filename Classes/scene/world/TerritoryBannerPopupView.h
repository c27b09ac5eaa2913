#pragma once

#include "view/popup/PopupBaseView.h"

/** Chooses the place for a banner. */
class TerritoryBannerPopupView : public PopupBaseView
{
public:
    static TerritoryBannerPopupView* create(int tileIndex, const std::string& flag);
};
