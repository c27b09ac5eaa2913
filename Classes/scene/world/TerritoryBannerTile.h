/*
 * Ties the shared ring code to the banner kind and extends only the reading of the building.
 */
#pragma once

#include "scene/world/TerritoryRing.h"

/** The ring of an alliance's banner. */
class TerritoryBannerTile : public TerritoryRing
{
public:
    static TerritoryBannerTile* create(WorldCityInfo& tile) { return createRing<TerritoryBannerTile>(tile); }
    explicit TerritoryBannerTile(WorldCityInfo& tile);

private:
    void readBuilding(const ValueDict* territory, WorldCityInfo& building) override;
};
