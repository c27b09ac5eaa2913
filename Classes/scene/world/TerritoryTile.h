/*
 * Ties the common ring to the fortress table and replaces how the name is read and what the
 * purpose button opens.
 */
#pragma once

#include "scene/world/TerritoryRing.h"

/** The ring of a fortress. */
class TerritoryTile : public TerritoryRing
{
public:
    static TerritoryTile* create(WorldCityInfo& tile) { return createRing<TerritoryTile>(tile); }
    explicit TerritoryTile(WorldCityInfo& tile);

private:
    void readBuilding(const ValueDict* territory, WorldCityInfo& building) override;
    void openPurpose(WorldCityInfo& building) override;
};
