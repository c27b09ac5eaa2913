#pragma once

#include "scene/world/TerritoryRing.h"

/** The ring of an alliance's warehouse, where the members store resources. */
class TerritoryWarehouseTile : public TerritoryRing
{
public:
    static TerritoryWarehouseTile* create(WorldCityInfo& tile)
    {
        return createRing<TerritoryWarehouseTile>(tile);
    }
    explicit TerritoryWarehouseTile(WorldCityInfo& tile);

private:
    void updateView() override;
    void openDetails(WorldCityInfo& building) override;
    void doOwnAction(TileButtonState action) override;
};
