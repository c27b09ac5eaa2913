/*
 * Supplies what placing a super mine needs beyond the general placement view: the picture for its
 * resource and the command that creates it.
 */
#include "scene/world/SuperMinePopupView.h"

#include "Net/command/TerritoryMapCommands.h"
#include "model/WorldCityInfo.h"
#include "scene/world/WorldMapView.h"

SuperMinePopupView::SuperMinePopupView(WorldResourceType type, int tileIndex)
    : TerritoryPlacementView(WorldCityType::superMine, tileIndex), m_resType(type)
{
}

void SuperMinePopupView::addPicture()
{
    // A temporary tile, filled just far enough for the map's own picture lookup.
    WorldCityInfo mine;
    mine.cityType = WorldCityType::superMine;
    mine.superMineInfo.resourceType = m_resType;
    addBuilding(WorldMapView::getPicIdByCityInfo(mine));
}

CommandBase* SuperMinePopupView::createCommand(unsigned index) const
{
    return new WorldTerritoryResCreateCommand(index, m_resType);
}
