/*
 * Adapts the common ring to a turret, with a default name for one that has none and details that
 * depend on how far it is built.
 */
#include "scene/world/TerritoryTowerTile.h"

#include "Ext/Everyday.h"
#include "engine/base/ValueDict.h"
#include "model/AllianceTerritoryInfo.h"
#include "view/popup/alliance/TerritoryInformationView.h"

TerritoryTowerTile::TerritoryTowerTile(WorldCityInfo& tile) : TerritoryRing(tile, TerritoryRingKinds::turret)
{
}

void TerritoryTowerTile::readBuilding(const ValueDict* territory, WorldCityInfo& building)
{
    TerritoryRing::readBuilding(territory, building);
    if (!territory->read("name", building.territoryNickname))
        building.territoryNickname = AllianceTerritoryInfo::getTurretName(territory->getInt("count"));
}

void TerritoryTowerTile::openDetails(WorldCityInfo& building)
{
    // While it is being built, the common details show the work; an ungarrisoned turret has its
    // own panel. In other states a press opens nothing.
    const AAreaState state = building.towerInfo.state;
    if (state == AAreaState::building || state == AAreaState::unfinished)
        TerritoryRing::openDetails(building);
    else if (state == AAreaState::ungarrisoned)
        openPanel(TerritoryInformationView::create(building));
}
