/*
 * Supplies what sets this placement apart from its base class: the warehouse type, the building's
 * picture and the command for the chosen index.
 */
#include "scene/world/WareHousePopupView.h"

#include "Net/command/TerritoryMapCommands.h"

WareHousePopupView::WareHousePopupView(int tileIndex)
    : TerritoryPlacementView(WorldCityType::warehouse, tileIndex)
{
}

void WareHousePopupView::addPicture()
{
    constexpr int openWarehouse = 44991; // its row
    addBuilding(openWarehouse);
}

CommandBase* WareHousePopupView::createCommand(unsigned index) const
{
    return new WorldTerritoryWarehouseCreateCommand(index);
}
