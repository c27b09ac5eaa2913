#pragma once

#include "view/popup/offers/PackBanner.h"

/** A seasonal banner of an offer. */
class GoldExchangeHallweenCell : public PackBanner
{
public:
    static GoldExchangeHallweenCell* create(GoldExchangeItem* pack);
    /** Whether the pack's `popup_image` has such a banner. */
    static bool isSeasonal(const std::string& popupImage);

private:
    bool init(const GoldExchangeItem* pack);
};
