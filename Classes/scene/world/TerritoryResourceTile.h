#pragma once

#include "scene/world/TerritoryRing.h"

/** The ring of a super mine, where all members gather side by side. */
class TerritoryResourceTile : public TerritoryRing
{
public:
    static TerritoryResourceTile* create(WorldCityInfo& tile)
    {
        return createRing<TerritoryResourceTile>(tile);
    }
    explicit TerritoryResourceTile(WorldCityInfo& tile);

private:
    void readDetail(const ValueDict* detail, WorldCityInfo& building) override;
    void readBuilding(const ValueDict* territory, WorldCityInfo& building) override;
    std::string getIcon() const override;
    void openDetails(WorldCityInfo& building) override;
    void doOwnAction(TileButtonState action) override;
};
