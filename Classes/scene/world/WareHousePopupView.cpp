#include "scene/world/WareHousePopupView.h"

#include "engine/base/Log.h"

WareHousePopupView* WareHousePopupView::create(int /*tileIndex*/)
{
    PENDING();
    return nullptr;
}
