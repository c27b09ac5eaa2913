#pragma once

#include "view/popup/offers/PackBanner.h"

/** The common banner of an offer. */
class GoldExchangeAdvertisingCommCell : public PackBanner
{
public:
    static GoldExchangeAdvertisingCommCell* create(GoldExchangeItem* pack);

private:
    bool init(const GoldExchangeItem* pack);
};
