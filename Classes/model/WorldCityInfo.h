#pragma once

#include "engine/base/Geometry.h"
#include "model/DenseFogObj.h"
#include "model/HoldZoneInfo.h"
#include "model/WorldTypes.h"

#include <string>

class JsonItem;
class TileMap;

/** The fight for a relic. */
class BattleTileInfo
{
public:
    double resetTime = 0;
};

/** A wild monster or an event's boss. */
class FieldMonsterInfo
{
public:
    std::string monsterId;
    int maxHp = 0;
    int currentHp = 0;
    bool isHpChanged = false; // by a fight since the tile's data came
};

/** What all buildings of an alliance's territory have. Times are seconds of `GlobalData::getTimeStamp`. */
class TerritoryBuildingInfo
{
public:
    std::string uid;
    AAreaState state = AAreaState::building;
    double updateTime = 0;
    double startTime = 0;
    int currentDefence = 0; // at the start time
    int maxDefence = 0;
    double buildingSpeed = 0; // defence a second; tile data don't tell it
};

/** A fortress. */
class AllianceAreaInfo : public TerritoryBuildingInfo
{
public:
    int range = 0; // the side of its square, in tiles
    int count = 0; // its number among the alliance's
};

class SuperMineInfo : public TerritoryBuildingInfo
{
public:
    WorldResourceType resourceType = WorldResourceType::wood;
    int quantity = 0; // at the start of gathering
    double gatherSpeed = 0;
    double gatherStartTime = 0;
};

class TowerInfo : public TerritoryBuildingInfo
{
public:
    int count = 0; // its number among the alliance's
};

class BannerInfo : public TerritoryBuildingInfo
{
public:
    std::string flag;
};

class WarehouseInfo : public TerritoryBuildingInfo
{
};

/** Whose troops are in a building of the territory; empty when nobody's are. */
class AllianceAreaOwnerInfo
{
public:
    std::string uid;
    std::string name;
    std::string allianceId;
    std::string allianceAbbr;
    std::string marchUuid;
    bool isTeam = false;
    std::string picture;
};

/** Who holds the throne. */
class KingActivityBuildInfo
{
public:
    std::string allianceId;
    std::string ownerUid;
};

class TrebuchetInfo
{
public:
    std::string allianceId;
    std::string ownerUid;
    int direction = 0; // 1 to 4
    bool isAttacking = false;
};

/**
 * One tile of the world map. Each tile that a large object covers has a record of its own. Of the parts by
 * kind only that of `cityType` means anything: the others keep what stood there before. GL thread only.
 */
class WorldCityInfo
{
public:
    /** Of the kinds that have no number of their own for it. */
    enum SubType
    {
        noSubType = -1,
        citySubType = 6,
        campSubType = 7,
        monsterCampSubType = 8,
        fortressSubType = 9,
        superMineSubType = 10,
        towerSubType = 11,
        warehouseSubType = 12,
        bannerSubType = 13
    };

    /**
     * From one of the "points" of an area; a child is a tile covered by an object that stands on another.
     * Also tells the world what the data say of the tile's owner. What has expired becomes empty land.
     */
    void setInfo(const JsonItem* tile, bool isChild, int kingdomId);
    /** Empty land, with the terrain of the map, if any. An index off the map changes nothing. */
    void setInfo(unsigned index, int kingdomId, const TileMap* map);
    void setCityIndex(unsigned index);
    /** Reads the terrain, which only the map on the screen knows. */
    void setOriginInfo(const TileMap& map);

    /** The tile under which its object is kept. */
    int getMainIndex() const { return parentCityIndex == -1 ? cityIndex : parentCityIndex; }

    // Place and ground
    int cityIndex = 0;
    int parentCityIndex = -1; // on all tiles of a large object, its main one too
    Point cityTilePoint;
    int serverId = 0;
    int tileGid = 0;
    std::string terrainName; // a text id
    std::string terrainType; // nothing may settle on "stop"

    // What stands there
    WorldCityType cityType = WorldCityType::empty;
    int subType = noSubType; // of a field its resource, of empty land ten times its look
    std::string subTypeText;
    int mcState = 0;
    double timedStartTime = 0; // of a monster, a boss or their camp, in milliseconds of the world clock
    double timedEndTime = 0;
    HoldZoneInfo holdZoneInfo;
    DenseFogObj denseFog;

    // Its owner, of whom `WorldController::playerTileInfo` has more
    std::string ownerName;
    std::string picture;
    std::string allianceShortName;
    std::string allianceFullName;
    int flag = -1;
    int crossServer = -1;
    int srcServer = -1; // the owner's home
    int winNum = 0;     // in a row, in a fight between kingdoms

    // A field; times in milliseconds of the world clock
    WorldResourceType resourceType = WorldResourceType::wood;
    int resourceLevel = 0;
    int resourceAmount = 0;
    double resourceRefreshTime = 0;
    // Of the march that gathers there, once the field's details were asked for
    int gatherLoad = 0;
    float gatherSpeed = 0;
    double gatherStartTime = 0;
    int collected = 0;
    double changeCollectSpdTime = 0;

    // The other kinds
    BattleTileInfo battleTileInfo;
    FieldMonsterInfo fieldMonsterInfo;
    AllianceAreaInfo allianceAreaInfo;
    SuperMineInfo superMineInfo;
    TowerInfo towerInfo;
    BannerInfo bannerInfo;
    WarehouseInfo warehouseInfo;
    AllianceAreaOwnerInfo allianceAreaOwnerInfo;
    TrebuchetInfo trebuchetInfo;
    KingActivityBuildInfo kingActivityBuildInfo;

    // The territory that it lies in, as the server tells
    std::string territoryAllianceId;
    int territoryId = -1;
    int territoryActive = 0;
    int territoryLevel = -1;
    std::string territoryName;
    std::string territoryAbbr;
    std::string territoryIcon;
    std::string territoryNickname;  // of the building
    std::string territoryDirection; // the sides on which a border runs

    // Marked by the map round fortresses and towers, for the rules of placing
    bool inTerritory = false;
    bool inOwnTerritory = false;
    bool inActiveTerritory = false; // its fortress is finished
    bool inTowerZone = false;       // too near to a tower for another
    std::string towerZoneAllianceId;
    bool isTowerCovered = false;
    int coveringTowers[2] = {-1, -1};

private:
    void readTerrain(const TileMap& map, const char* layerName);
    void readOwner(const JsonItem* tile);
    void readTerritory(const JsonItem* tile, bool isChild);
    void readKind(const JsonItem* tile);
    void readCity(const JsonItem* tile);
    void readField(const JsonItem* tile);
    void readMonster(const JsonItem* tile);
    void readOpenTime(const JsonItem* tile, bool isAlive);
    void readOccupant(const JsonItem* tile);
    void becomeEmpty();
};
