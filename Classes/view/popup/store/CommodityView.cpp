#include "view/popup/store/CommodityView.h"

#include "engine/base/Log.h"

CommodityView* CommodityView::create()
{
    PENDING();
    return nullptr;
}
