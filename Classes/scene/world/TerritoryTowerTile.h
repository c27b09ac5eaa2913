/*
 * Ties the common ring to the turret table and replaces how the name is read and what the details
 * button opens.
 */
#pragma once

#include "scene/world/TerritoryRing.h"

/** The ring of an alliance's turret. */
class TerritoryTowerTile : public TerritoryRing
{
public:
    static TerritoryTowerTile* create(WorldCityInfo& tile) { return createRing<TerritoryTowerTile>(tile); }
    explicit TerritoryTowerTile(WorldCityInfo& tile);

private:
    void readBuilding(const ValueDict* territory, WorldCityInfo& building) override;
    void openDetails(WorldCityInfo& building) override;
};
