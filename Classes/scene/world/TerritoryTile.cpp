/*
 * Adapts the common ring to a fortress, with a default name for one that has none and a purpose
 * panel that depends on its state.
 */
#include "scene/world/TerritoryTile.h"

#include "Ext/Everyday.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceTerritoryInfo.h"
#include "view/popup/alliance/TerritoryFunctionView.h"
#include "view/popup/hud/UIComponentOpening.h"

TerritoryTile::TerritoryTile(WorldCityInfo& tile) : TerritoryRing(tile, TerritoryRingKinds::fortress) {}

void TerritoryTile::readBuilding(const ValueDict* territory, WorldCityInfo& building)
{
    TerritoryRing::readBuilding(territory, building);
    // The fallback is worked out from "count", and it applies just when the server's data has no
    // "name".
    if (!territory->read("name", building.territoryNickname))
        building.territoryNickname = AllianceTerritoryInfo::getFortressName(territory->getInt("count"));
}

void TerritoryTile::openPurpose(WorldCityInfo& building)
{
    playConfirm();
    openPanel(TerritoryFunctionView::create(static_cast<int>(building.allianceAreaInfo.state)));
}
