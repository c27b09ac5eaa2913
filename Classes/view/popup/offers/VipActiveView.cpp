#include "view/popup/offers/VipActiveView.h"

#include "engine/base/Log.h"

VipActiveView* VipActiveView::create()
{
    PENDING();
    return nullptr;
}
