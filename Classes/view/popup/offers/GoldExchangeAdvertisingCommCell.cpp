#include "view/popup/offers/GoldExchangeAdvertisingCommCell.h"

#include "engine/base/Log.h"

GoldExchangeAdvertisingCommCell* GoldExchangeAdvertisingCommCell::create(GoldExchangeItem* /*pack*/)
{
    PENDING();
    return nullptr;
}

Rect GoldExchangeAdvertisingCommCell::getCostBtnRect()
{
    PENDING();
    return {};
}
