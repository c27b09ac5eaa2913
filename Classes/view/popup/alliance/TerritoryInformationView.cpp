#include "view/popup/alliance/TerritoryInformationView.h"

#include "engine/base/Log.h"

TerritoryInformationView* TerritoryInformationView::create(WorldCityInfo& /*info*/)
{
    PENDING();
    return nullptr;
}
