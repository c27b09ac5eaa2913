#include "view/popup/alliance/TerritoryWarehouseDetailView.h"

#include "engine/base/Log.h"

TerritoryWarehouseDetailView* TerritoryWarehouseDetailView::create(WorldCityInfo& /*info*/)
{
    PENDING();
    return nullptr;
}
