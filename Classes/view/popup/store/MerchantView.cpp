#include "view/popup/store/MerchantView.h"

#include "engine/base/Log.h"

MerchantView* MerchantView::create()
{
    PENDING();
    return nullptr;
}
