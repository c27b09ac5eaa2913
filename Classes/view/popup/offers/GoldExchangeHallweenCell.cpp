#include "view/popup/offers/GoldExchangeHallweenCell.h"

#include "engine/base/Log.h"

GoldExchangeHallweenCell* GoldExchangeHallweenCell::create(GoldExchangeItem* /*pack*/)
{
    PENDING();
    return nullptr;
}

Rect GoldExchangeHallweenCell::getCostBtnRect()
{
    PENDING();
    return {};
}
