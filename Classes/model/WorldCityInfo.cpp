/*
 * Turns a tile's JSON, or a bare index, into the state of one map record. The JSON path reads the
 * common values first, then owner, territory and fog, and last the values of the kind that
 * cityType names. Much of what concerns the owner goes into the player records that
 * WorldController shares among tiles, so reading one tile can change what others show. Fields,
 * monsters and camps whose time is over turn into empty land on the way.
 */
#include "model/WorldCityInfo.h"

#include "Ext/Everyday.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/JsonItem.h"
#include "engine/tilemap/TileLayer.h"
#include "engine/tilemap/TileMap.h"
#include "engine/tilemap/TileSet.h"
#include "model/GlobalData.h"

namespace
{
/** Each building of the territory has the same values under keys of its own. */
struct BuildingKeys
{
    const char* uid;
    const char* state;
    const char* updateTime;
    const char* startTime;
    const char* defence;
    const char* maxDefence;
};
// The key sets differ only in their prefix: t, tr, tt, tw and tf. They are filled by position, so
// their order must match the members of BuildingKeys.
constexpr BuildingKeys fortressKeys = {"tuid", "tstat", "tutime", "tstime", "tdef", "tdefmax"};
constexpr BuildingKeys superMineKeys = {"truid", "trstat", "trutime", "trstime", "trdef", "trdefmax"};
constexpr BuildingKeys towerKeys = {"ttuid", "ttstat", "ttutime", "ttstime", "ttdef", "ttdefmax"};
constexpr BuildingKeys warehouseKeys = {"twuid", "twstat", "twutime", "twstime", "twdef", "twdefmax"};
constexpr BuildingKeys bannerKeys = {"tfuid", "tfstat", "tfutime", "tfstime", "tfdef", "tfdefmax"};

void readBuilding(const JsonItem* tile, const BuildingKeys& keys, TerritoryBuildingInfo& building)
{
    building.uid = JsonItem::getText(tile, keys.uid);
    // A missing number reads as -1, which the cast carries into the state too, so a 0 that was
    // sent stays distinguishable.
    building.state = static_cast<AAreaState>(JsonItem::getInt(tile, keys.state, -1));
    building.updateTime = JsonItem::getInt(tile, keys.updateTime, -1);
    building.startTime = JsonItem::getInt(tile, keys.startTime, -1);
    building.currentDefence = JsonItem::getInt(tile, keys.defence, -1);
    building.maxDefence = JsonItem::getInt(tile, keys.maxDefence, -1);
}

/** Tiles tell their times in seconds. */
double getMilliseconds(const JsonItem* tile, const char* key)
{
    // The cast comes before the multiplication: 1700000000 seconds become 1.7e12, far beyond a
    // 32-bit integer but exact in a double.
    return static_cast<double>(JsonItem::getLong(tile, key)) * 1000;
}

bool isOnMap(unsigned index)
{
    // Indexes run from 1 to tileCount, the last included. A negative number from the JSON arrives
    // here as a huge unsigned one and fails the upper bound.
    return index != 0 && index <= static_cast<unsigned>(WorldController::getInstance()->tileCount);
}
} // namespace

void WorldCityInfo::setInfo(const JsonItem* tile, bool isChild, int kingdomId)
{
    const unsigned index = JsonItem::getInt(tile, "i");
    // Set before the check, so the kingdom changes even when the index is off the map and the rest
    // is left alone.
    serverId = kingdomId;
    if (!isOnMap(index))
        return;
    // Only a record without a place takes one; later data for the same record don't move it.
    if (cityIndex == 0)
        setCityIndex(index);
    cityType = static_cast<WorldCityType>(JsonItem::getInt(tile, "t"));
    allianceShortName = JsonItem::getText(tile, "asn");
    allianceFullName = JsonItem::getText(tile, "afn");
    mcState = JsonItem::getInt(tile, "mc_state");
    flag = JsonItem::getInt(tile, "flag", -1);
    picture = JsonItem::getText(tile, "pic");
    crossServer = JsonItem::getInt(tile, "cross", -1);
    srcServer = JsonItem::getInt(tile, "srcServer", -1);
    winNum = JsonItem::getInt(tile, "winNum", -1);
    // Needs cityType, which decides whether the owner's alliance and relation are read. It runs
    // before the fog may replace that type, so the owner of a fogged city is still recorded.
    readOwner(tile);
    readTerritory(tile, isChild);
    holdZoneInfo.parseWorldJson(tile);
    denseFog.parseJson(tile);
    // Must stand before readKind: a fogged tile then matches no case there, and nothing of what
    // lies beneath is read.
    if (denseFog.isClearing())
        cityType = WorldCityType::fogged;
    readKind(tile);
}

void WorldCityInfo::setInfo(unsigned index, int kingdomId, const TileMap* map)
{
    if (!isOnMap(index))
        return;
    serverId = kingdomId;
    // The place comes first because the terrain is looked up by cityTilePoint and the fog takes
    // cityIndex.
    setCityIndex(index);
    if (map)
        setOriginInfo(*map);
    denseFog.setCityIndex(cityIndex);
    cityType = WorldCityType::empty;
}

void WorldCityInfo::setCityIndex(unsigned index)
{
    cityIndex = static_cast<int>(index);
    cityTilePoint = WorldController::getPointByIndex(index);
}

void WorldCityInfo::setOriginInfo(const TileMap& map)
{
    // The second layer is asked only if this one names no terrain or open space; if it has none
    // either, the names from here stay.
    readTerrain(map, "ground");
    // Mountains and lakes stand on open ground.
    if (terrainType.empty() || terrainType == "space")
        readTerrain(map, "tile");
}

void WorldCityInfo::readTerrain(const TileMap& map, const char* layerName)
{
    const TileLayer* layer = map.layerNamed(layerName);
    if (!layer)
        return;
    // Kept even if no terrain is found below, so after a look at both layers it is the tile of the
    // second.
    tileGid = layer->tileGIDAt(cityTilePoint);
    const ValueDict* properties = map.propertiesForGID(tileGid);
    const ValueArray* corners = properties ? properties->getArray("terrain") : nullptr;
    if (!corners || !layer->getTileSet())
        return;
    // The last entry of the corner list picks the terrain for the whole tile; with four corners
    // that is the one at index 3.
    if (const ValueDict* terrain =
            layer->getTileSet()->getTerrains()->getDict(corners->getText(corners->count() - 1)))
    {
        terrainName = terrain->getText("name");
        terrainType = terrain->getText("type");
    }
}

void WorldCityInfo::readOwner(const JsonItem* tile)
{
    const std::string name = JsonItem::getText(tile, "o");
    if (name.empty())
        return;
    ownerName = name;
    // The subscript adds a record for a new name, whatever stands on the tile.
    PlayerTileInfo& owner = WorldController::getInstance()->playerTileInfo[name];
    if (cityType != WorldCityType::city && cityType != WorldCityType::camp &&
        cityType != WorldCityType::resource)
        return;
    owner.allianceId = JsonItem::getText(tile, "ai");
    // The player's own name wins over the alliance. Membership is tested before the ids are
    // compared, so two players without an alliance don't become allies through equal empty ids.
    if (name == player().name)
        owner.relation = WorldRelation::own;
    else if (player().isInAlliance() && owner.allianceId == player().getAllianceId())
        owner.relation = WorldRelation::ally;
    else
        owner.relation = WorldRelation::other;
}

void WorldCityInfo::readTerritory(const JsonItem* tile, bool isChild)
{
    territoryActive = JsonItem::getInt(tile, "tactive");
    territoryName = JsonItem::getText(tile, "tname");
    territoryAbbr = JsonItem::getText(tile, "tabbr");
    territoryIcon = JsonItem::getText(tile, "ticon");
    territoryLevel = JsonItem::getInt(tile, "tlv", -1);
    territoryNickname = JsonItem::getText(tile, "tnickname");
    // A border may run between the tiles of one city.
    if (isChild)
        return;
    // A covered tile keeps its earlier values for these three; for territory buildings
    // readOccupant sets the alliance afterwards.
    territoryAllianceId = JsonItem::getText(tile, "taid");
    territoryDirection = JsonItem::getText(tile, "tdirection");
    territoryId = JsonItem::getInt(tile, "tid", -1);
}

void WorldCityInfo::readKind(const JsonItem* tile)
{
    switch (cityType)
    {
    case WorldCityType::empty:
        // A look of "3" gives 30; without one the subtype stays as it was. The product is
        // unsigned, so a huge number wraps round instead of overflowing a signed int.
        if (const std::string look = JsonItem::getText(tile, "t1"); !look.empty())
            subType = static_cast<int>(static_cast<unsigned>(integerOf(look)) * 10);
        break;
    case WorldCityType::city:
        subType = citySubType;
        readCity(tile);
        break;
    case WorldCityType::camp:
        subType = campSubType;
        break;
    case WorldCityType::resource:
        readField(tile);
        break;
    case WorldCityType::monsterCamp:
        // Set before the time check, which puts noSubType back if the camp isn't open.
        subType = monsterCampSubType;
        // A camp has no health to read, so its times alone decide.
        readOpenTime(tile, true);
        break;
    case WorldCityType::monster:
    case WorldCityType::boss:
        readMonster(tile);
        break;
    case WorldCityType::fortress:
        readBuilding(tile, fortressKeys, allianceAreaInfo);
        allianceAreaInfo.range = JsonItem::getInt(tile, "trange");
        allianceAreaInfo.count = JsonItem::getInt(tile, "tcount");
        readOccupant(tile);
        break;
    case WorldCityType::superMine:
        readBuilding(tile, superMineKeys, superMineInfo);
        superMineInfo.resourceType = static_cast<WorldResourceType>(JsonItem::getInt(tile, "tres", -1));
        readOccupant(tile);
        break;
    case WorldCityType::tower:
        readBuilding(tile, towerKeys, towerInfo);
        towerInfo.count = JsonItem::getInt(tile, "ttcount");
        readOccupant(tile);
        break;
    case WorldCityType::warehouse:
        readBuilding(tile, warehouseKeys, warehouseInfo);
        readOccupant(tile);
        break;
    case WorldCityType::banner:
        readBuilding(tile, bannerKeys, bannerInfo);
        bannerInfo.flag = JsonItem::getText(tile, "tflag");
        readOccupant(tile);
        break;
    // Kinds without values of their own, fogged tiles among them, leave the parts by kind
    // untouched.
    default:
        break;
    }
}

void WorldCityInfo::readCity(const JsonItem* tile)
{
    // The record is shared by name, so the city's data reach whoever looks up this owner from
    // another tile.
    PlayerTileInfo& owner = WorldController::getInstance()->playerTileInfo[JsonItem::getText(tile, "o")];
    owner.cityIndex = JsonItem::getInt(tile, "i");
    owner.protectTime = getMilliseconds(tile, "pt");
    owner.fireTime = getMilliseconds(tile, "ft");
    owner.resourceProtectTime = getMilliseconds(tile, "pt_resource");
    owner.level = JsonItem::getInt(tile, "l");
    // Taken from this record, where setInfo has stored it before readKind runs.
    owner.allianceShortName = allianceShortName;
    owner.allianceIcon = JsonItem::getText(tile, "aic");
    owner.officer = JsonItem::getText(tile, "officer");
    owner.userType = JsonItem::getInt(tile, "userType");
    owner.sid = JsonItem::getInt(tile, "sid");
    const int skinEnd = JsonItem::getInt(tile, "set");
    // Only a positive end is converted; zero and negative values pass unchanged, as they are no
    // moment to shift.
    owner.setTime = skinEnd > 0 ? GlobalData::shared()->changeTime(skinEnd) : skinEnd;
}

void WorldCityInfo::readField(const JsonItem* tile)
{
    const int amount = JsonItem::getInt(tile, "v");
    const double refreshTime = getMilliseconds(tile, "rt");
    subTypeText = JsonItem::getText(tile, "t1");
    // A field outlasts its time while somebody gathers there.
    const bool hasExpired =
        WorldController::getInstance()->getTime() > refreshTime && JsonItem::getText(tile, "o").empty();
    // Any one of the three is enough. With "rt" at 1000 and the clock at 1000001 ms, a field
    // without "o" goes, while one with an occupant stays if it has an amount and a kind.
    if (amount == 0 || subTypeText.empty() || hasExpired)
    {
        becomeEmpty();
        return;
    }
    // Both members hold the same number: a "t1" of "2" makes the subtype 2 and the resource type
    // the one numbered 2.
    subType = wholeOf(subTypeText);
    resourceType = static_cast<WorldResourceType>(subType);
    resourceLevel = JsonItem::getInt(tile, "l");
    resourceAmount = amount;
    resourceRefreshTime = refreshTime;
}

void WorldCityInfo::readMonster(const JsonItem* tile)
{
    fieldMonsterInfo.monsterId = JsonItem::getText(tile, "t1");
    // A missing maximum counts as 1, not 0.
    fieldMonsterInfo.maxHp = JsonItem::getInt(tile, "mmhp", 1);
    fieldMonsterInfo.currentHp = JsonItem::getInt(tile, "mchp");
    // Fresh data replace whatever a fight had changed.
    fieldMonsterInfo.isHpChanged = false;
    // Zero health turns the tile into empty land even within its time.
    readOpenTime(tile, fieldMonsterInfo.currentHp != 0);
}

void WorldCityInfo::readOpenTime(const JsonItem* tile, bool isAlive)
{
    const double start = getMilliseconds(tile, "st");
    const double end = getMilliseconds(tile, "rt");
    const double now = WorldController::getInstance()->getTime();
    // Both limits belong to the open time: with "st" 100 and "rt" 200, the tile stands at 100000
    // and at 200000 ms, and is empty at 200001.
    if (!isAlive || now < start || now > end)
    {
        becomeEmpty();
        return;
    }
    timedStartTime = start;
    timedEndTime = end;
}

/** All tiles of a building belong to its alliance, the covered ones too. */
void WorldCityInfo::readOccupant(const JsonItem* tile)
{
    // Only ids are taken here; the occupant's name, picture and march keep their values.
    allianceAreaOwnerInfo.allianceId = JsonItem::getText(tile, "ai");
    allianceAreaOwnerInfo.uid = JsonItem::getText(tile, "oid");
    territoryAllianceId = JsonItem::getText(tile, "taid");
}

void WorldCityInfo::becomeEmpty()
{
    // Place, terrain, owner and the values of the former kind remain, so cityType must be checked
    // before those are used.
    cityType = WorldCityType::empty;
    subType = noSubType;
}
