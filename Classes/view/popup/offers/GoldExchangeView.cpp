#include "view/popup/offers/GoldExchangeView.h"

#include "engine/base/Log.h"

GoldExchangeView* GoldExchangeView::create()
{
    PENDING();
    return nullptr;
}
