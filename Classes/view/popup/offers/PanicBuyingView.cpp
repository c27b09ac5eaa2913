#include "view/popup/offers/PanicBuyingView.h"

#include "engine/base/Log.h"

PanicBuyingView* PanicBuyingView::create()
{
    PENDING();
    return nullptr;
}
