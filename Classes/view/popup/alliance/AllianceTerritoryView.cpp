#include "view/popup/alliance/AllianceTerritoryView.h"

#include "engine/base/Log.h"

AllianceTerritoryView* AllianceTerritoryView::create(unsigned /*tileIndex*/, bool /*fromTile*/)
{
    PENDING();
    return nullptr;
}
