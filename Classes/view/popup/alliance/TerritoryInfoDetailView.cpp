#include "view/popup/alliance/TerritoryInfoDetailView.h"

#include "engine/base/Log.h"

TerritoryInfoDetailView* TerritoryInfoDetailView::create(WorldCityInfo& /*info*/)
{
    PENDING();
    return nullptr;
}
