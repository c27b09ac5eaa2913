#include "view/popup/offers/VipDetailView.h"

#include "engine/base/Log.h"

VipDetailView* VipDetailView::create()
{
    PENDING();
    return nullptr;
}
