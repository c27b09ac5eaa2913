/*
 * Supplies what is particular to placing a fortress: the building to show, and the command that
 * carries the chosen index together with the stored uid.
 */
#include "scene/world/AllianceAreaPopupView.h"

#include "Net/command/TerritoryMapCommands.h"
#include "scene/world/TilePictures.h"

AllianceAreaPopupView::AllianceAreaPopupView(const std::string& uid, int tileIndex)
    : TerritoryPlacementView(WorldCityType::fortress, tileIndex), m_uid(uid)
{
}

void AllianceAreaPopupView::addPicture()
{
    addBuilding(TilePictures::soundFortress);
}

CommandBase* AllianceAreaPopupView::createCommand(unsigned index) const
{
    return new WorldAllianceAreaCreateCommand(index, m_uid);
}
