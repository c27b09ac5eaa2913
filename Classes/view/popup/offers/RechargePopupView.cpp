#include "view/popup/offers/RechargePopupView.h"

#include "engine/base/Log.h"

RechargePopupView* RechargePopupView::create(GoldExchangeItem* /*pack*/, const std::string& /*uid*/)
{
    PENDING();
    return nullptr;
}
