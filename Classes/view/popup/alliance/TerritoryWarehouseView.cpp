#include "view/popup/alliance/TerritoryWarehouseView.h"

#include "engine/base/Log.h"

TerritoryWarehouseView* TerritoryWarehouseView::create(int /*tileIndex*/, bool /*isStore*/)
{
    PENDING();
    return nullptr;
}
