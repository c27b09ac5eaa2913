/*
 * Picks the building part of a tile's record and fills it from the server's data. For a building,
 * a missing key means no news and leaves the field alone; for its occupant, a missing "owner" is
 * news in itself and clears the record.
 */
#include "model/TerritoryRecords.h"

#include "engine/base/ValueDict.h"
#include "model/WorldCityInfo.h"

// The result points into `tile`, so it must not outlive it.
TerritoryBuildingInfo* findTerritoryBuilding(WorldCityInfo& tile)
{
    switch (tile.cityType)
    {
    case WorldCityType::fortress:
        return &tile.allianceAreaInfo;
    case WorldCityType::superMine:
        return &tile.superMineInfo;
    case WorldCityType::tower:
        return &tile.towerInfo;
    case WorldCityType::warehouse:
        return &tile.warehouseInfo;
    case WorldCityType::banner:
        return &tile.bannerInfo;
    default:
        return nullptr;
    }
}

void readTerritoryBuilding(const ValueDict* data, TerritoryBuildingInfo& building, const char* speedKey)
{
    constexpr double second = 1000;
    // The speed is multiplied where times are divided, as it is an amount per millisecond: 0.5
    // becomes 500 a second, while an "updateTime" of 90000 becomes 90.
    if (data->has(speedKey))
        building.buildingSpeed = data->getDouble(speedKey) * second;
    data->read("curDef", building.currentDefence);
    data->read("maxDef", building.maxDefence);
    if (data->has("stat"))
        building.state = static_cast<AAreaState>(data->getInt("stat"));
    if (data->has("updateTime"))
        building.updateTime = data->getDouble("updateTime") / second;
    if (data->has("startTime"))
        building.startTime = data->getDouble("startTime") / second;
}

void readTerritoryOccupant(const ValueDict* data, AllianceAreaOwnerInfo& occupant)
{
    if (!data->has("owner"))
    {
        // "owner" tells nothing of the march, so its uuid is carried across the reset.
        const std::string marchUuid = occupant.marchUuid;
        occupant = {};
        occupant.marchUuid = marchUuid;
        return;
    }
    const ValueDict* owner = data->dict("owner");
    owner->read("uid", occupant.uid);
    owner->read("name", occupant.name);
    owner->read("allianceId", occupant.allianceId);
    owner->read("abbr", occupant.allianceAbbr);
    owner->read("pic", occupant.picture);
    owner->read("team", occupant.isTeam);
}
