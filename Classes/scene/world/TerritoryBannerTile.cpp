/*
 * Reads a banner's own data from the server's territory record, on top of what every territory
 * ring reads.
 */
#include "scene/world/TerritoryBannerTile.h"

#include "engine/base/ValueDict.h"
#include "model/AllianceTerritoryInfo.h"

TerritoryBannerTile::TerritoryBannerTile(WorldCityInfo& tile)
    : TerritoryRing(tile, TerritoryRingKinds::banner)
{
}

void TerritoryBannerTile::readBuilding(const ValueDict* territory, WorldCityInfo& building)
{
    TerritoryRing::readBuilding(territory, building);
    building.allianceAreaOwnerInfo.marchUuid = territory->dict("owner")->getText("ownerMarchUuid");
    territory->read("flag", building.bannerInfo.flag);
    // A banner without a name in the record gets the common banner name.
    if (!territory->read("name", building.territoryNickname))
        building.territoryNickname = AllianceTerritoryInfo::getBannerName();
}
