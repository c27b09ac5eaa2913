#include "view/popup/alliance/TerritoryTowerTipsView.h"

#include "engine/base/Log.h"

TerritoryTowerTipsView* TerritoryTowerTipsView::create(WorldCityInfo& /*info*/, bool /*inSelfServer*/)
{
    PENDING();
    return nullptr;
}
