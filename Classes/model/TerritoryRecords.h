#pragma once

class AllianceAreaOwnerInfo;
class TerritoryBuildingInfo;
class ValueDict;
class WorldCityInfo;

// The alliances' buildings in the world's tile records, and what pushes and details tell of them. The server
// counts in milliseconds, the records in seconds.

/** The part of the record that a building of its kind has; null for any other kind of tile. */
TerritoryBuildingInfo* findTerritoryBuilding(WorldCityInfo& tile);

/** State, defence, times and speed, as far as the data tell them. */
void readTerritoryBuilding(const ValueDict* data, TerritoryBuildingInfo& building,
                           const char* speedKey = "buildingSpd");
/** From "owner", of which only what is there counts; without one nobody's troops are in the building. */
void readTerritoryOccupant(const ValueDict* data, AllianceAreaOwnerInfo& occupant);
