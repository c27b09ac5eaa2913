/*
 * Answers from cityInfo, the known tiles by index, whether a city can settle, whose a throne or
 * trebuchet is, how a tile is named and drawn, and whether the stamina suffices for a monster. The
 * check of the forbidden area goes by position alone. findTile leaves the map as it is, while a
 * lookup with [] adds a tile that is missing. resetNineCityType and cleanMyZoneInfo change what is
 * known of the tiles.
 */
#include "controller/WorldController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <cmath>

// Questions about what is on a tile.

namespace
{
constexpr int forbiddenRings = 2; // of fields round the throne

/** In the report of cleared fog. */
struct TileLook
{
    const char* name = "";
    const char* icon = "";
};

/** By resource. */
constexpr TileLook fieldLooks[] = {
    {"10005045", "mail0017.png"}, {"10005046", "mail0018.png"}, {"10005047", "mail0019.png"},
    {"10005048", "mail0020.png"}, {"", "mail0041.png"},
};

TileLook lookOf(const WorldCityInfo& tile)
{
    constexpr auto relic = static_cast<WorldCityType>(7); // only reports know it
    if (tile.cityType == WorldCityType::resource)
    {
        const auto resource = static_cast<size_t>(tile.resourceType);
        // The table is indexed by the resource's number, so its order must follow the enum. A
        // number past its end gets an empty name and icon.
        return resource < std::size(fieldLooks) ? fieldLooks[resource] : TileLook();
    }
    if (tile.cityType == WorldCityType::monster)
        return {"10005049", "mailrm_shenseshenti_dj_4_.png"};
    if (tile.cityType == WorldCityType::monsterCamp || tile.cityType == relic)
        return {"10005050", "mail0016.png"};
    if (tile.cityType == WorldCityType::empty)
        return {"10005051", "mail001.png"};
    return {};
}

bool isFree(const WorldCityInfo& tile)
{
    return tile.cityType == WorldCityType::empty && tile.terrainType != "stop";
}

// The rings are squares, as the larger of the two distances counts. With a freshmanAreaKey of 100
// the limit is 200 tiles: (150, -200) from the centre is still forbidden, (201, 0) no longer.
bool isForbidden(const Point& tile)
{
    const Point away = tile - WorldController::centreTile;
    const auto ringWidth = static_cast<float>(GlobalData::shared()->worldConfig.freshmanAreaKey);
    return WorldController::isInCentreZone(tile) ||
           std::max(std::abs(away.x), std::abs(away.y)) <= forbiddenRings * ringWidth;
}

// In an alliance just the alliance counts, even if the owner is the player himself; without one
// his uid decides.
bool isOwnSide(const std::string& allianceId, const std::string& ownerUid)
{
    return player().isInAlliance() ? allianceId == player().getAllianceId() : ownerUid == player().uid;
}
} // namespace

WorldCityInfo* WorldController::findTile(unsigned index)
{
    const auto tile = cityInfo.find(index);
    return tile == cityInfo.end() ? nullptr : &tile->second;
}

bool WorldController::isCityCanSettle(unsigned index, int size)
{
    if (size == 1)
        return isFree(cityInfo[index]);
    if (size != 2)
        return true;
    // The city covers its main tile, the one before it and the two above these. Were mapWidth
    // 1200, index 6010 would need 6010, 6009, 4810 and 4809. In the first row the unsigned
    // subtraction wraps round, and the cast makes it negative, so the city is refused.
    const unsigned above = index - mapWidth;
    if (static_cast<int>(index - 1) <= 0 || static_cast<int>(above - 1) <= 0)
        return false;
    // These lookups can still insert while earlier addresses are held, so cityInfo must be a
    // container that leaves its elements in place, as std::map does.
    const WorldCityInfo* tiles[] = {&cityInfo[index], &cityInfo[index - 1], &cityInfo[above],
                                    &cityInfo[above - 1]};
    return std::ranges::all_of(tiles, [](const WorldCityInfo* tile) { return isFree(*tile); });
}

bool WorldController::isInFresherForbidenArea(int index, bool skip)
{
    if (skip)
        return false;
    const Point main = getPointByIndex(index);
    // The same four tiles that a city of size 2 covers; one in the forbidden area is enough.
    const Point tiles[] = {main, main - Point(1, 0), main - Point(0, 1), main - Point(1, 1)};
    return std::ranges::any_of(tiles, isForbidden);
}

bool WorldController::isSelfThrone(const WorldCityInfo& tile)
{
    return isOwnSide(tile.kingActivityBuildInfo.allianceId, tile.kingActivityBuildInfo.ownerUid);
}

bool WorldController::isSelfTrebuchet(const WorldCityInfo& tile)
{
    return isOwnSide(tile.trebuchetInfo.allianceId, tile.trebuchetInfo.ownerUid);
}

std::string WorldController::getLangueByCityType(const WorldCityInfo& tile)
{
    return lookOf(tile).name;
}

std::string WorldController::getCityIconByCityType(const WorldCityInfo& tile)
{
    return lookOf(tile).icon;
}

void WorldController::resetNineCityType(const BoxedValue* indexes)
{
    if (!indexes)
        return;
    const std::string list = indexes->toText();
    LOG_INFO("%s", list.c_str());
    std::vector<std::string> items = CCCommonUtils::splitString(list, ",");
    // A text without a comma changes nothing. From "[12,13,14]" the opening bracket is cut off
    // here, so that the first item starts with its digits.
    if (items.size() < 2)
        return;
    if (items.front().starts_with('['))
        items.front().erase(0, 1);
    for (const std::string& item : items)
        cityInfo[static_cast<unsigned>(integerOf(item))].cityType = WorldCityType::fogged;
}

void WorldController::cleanMyZoneInfo()
{
    for (auto& [index, tile] : cityInfo)
        if (tile.holdZoneInfo.isSelfHolded() || tile.holdZoneInfo.isSelfHolding())
            tile.holdZoneInfo.resetData();
}

// What monsters cost

bool WorldController::canAttackMonster(const std::string& monsterId) const
{
    // A monster without a positive cost of its own takes the general one: with usePower 0 and
    // monsterStaminaCost 10, a stamina of 10 is enough.
    const long long ownCost = monsterId.empty() ? 0 : rowOf(monsterId)->getLong("usePower");
    return currentStamina >= (ownCost > 0 ? ownCost : GlobalData::shared()->worldConfig.monsterStaminaCost);
}

int WorldController::getMonsterUsePower(int index)
{
    const WorldCityInfo* tile = findTile(index);
    if (!tile || tile->cityType != WorldCityType::monster)
        return 0;
    return rowOf(tile->fieldMonsterInfo.monsterId)->getInt("usePower");
}
