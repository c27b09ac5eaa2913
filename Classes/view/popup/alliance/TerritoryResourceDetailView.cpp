#include "view/popup/alliance/TerritoryResourceDetailView.h"

#include "engine/base/Log.h"

TerritoryResourceDetailView* TerritoryResourceDetailView::create(WorldCityInfo& /*info*/)
{
    PENDING();
    return nullptr;
}
