/*
 * Reads an alliance building from a server record and names it when the record does not. parseInfo
 * takes the type and resource first, because readName chooses the default name by them, and
 * readName in turn sets the number under which a fortress is entered in the own alliance's record.
 * The default names are localized texts, looked up by id.
 */
#include "model/AllianceTerritoryInfo.h"

#include "Ext/CCCommonUtils.h"
#include "controller/LocalController.h"
#include "model/AllianceInfo.h"
#include "model/Clamped.h"

namespace
{
struct Resource
{
    const char* key;
    const char* mineName;
};
/** By their type. */
constexpr Resource resources[] = {
    {"wood", "115377"}, {"stone", "115379"}, {"iron", "115378"}, {"food", "115376"}};
constexpr int resourceCount = std::size(resources);

/** What the members have stored. */
int weigh(const ValueArray* stores)
{
    // Wide enough for the sum over many members before it is clamped. The index in resources
    // doubles as the type whose load is asked for, so the order of that table matters.
    long long weight = 0;
    for (const ValueDict* store : recordsOf(stores))
    {
        if (!store->has("uid"))
            continue;
        for (int type = 0; type < resourceCount; ++type)
        {
            const long long amount = store->getInt(resources[type].key);
            weight += amount * CCCommonUtils::getResourceLoadByType(type);
        }
    }
    return clamped<int>(weight);
}
} // namespace

std::string AllianceTerritoryInfo::getFortressName(int number)
{
    return localText("115312", {std::to_string(number)});
}

std::string AllianceTerritoryInfo::getTurretName(int number)
{
    return localText("115406", {std::to_string(number)});
}

std::string AllianceTerritoryInfo::getSuperMineName(int resourceType)
{
    // Types 0 to 3 have a mine; -1 or 4 gives the empty text, which readName takes as no name.
    return resourceType >= 0 && resourceType < resourceCount ? localText(resources[resourceType].mineName)
                                                             : "";
}

std::string AllianceTerritoryInfo::getWarehouseName()
{
    return localText("115364");
}

std::string AllianceTerritoryInfo::getBannerName()
{
    return localText("115534");
}

void AllianceTerritoryInfo::parseInfo(ValueDict* data)
{
    data->read("uid", uid);
    data->read("allianceAbbr", allianceAbbr);
    data->read("allianceName", allianceName);
    data->read("pic", pic);
    data->read("stat", stat);
    data->read("type", type);
    data->read("resType", resType);
    readName(data);
    // After readName, as count and name must be up to date; a fortress with the same number
    // replaces the entry.
    if (type == fortress)
        AllianceInfo::own().territoryNames[count] = {uid, name};
    data->read("level", level);
    data->read("curDef", curDef);
    data->read("tq", tq);
    pointId = data->getInt("pointId");
    hasOwner = data->has("owner");
    isPlaced = 1;
    storedResource = weigh(data->getArray("resourceList"));
    banner = data->getText("banner");
}

void AllianceTerritoryInfo::readName(const ValueDict* data)
{
    const bool isNamed = data->read("name", name);
    if (isNamed || type == fortress || type == turret)
        data->read("count", count);
    if (isNamed)
        return;
    // A flag falls to the default case and keeps the name it had, as does a super mine of unknown
    // resource.
    switch (type)
    {
    case fortress:
        name = getFortressName(data->getInt("count", 1));
        break;
    case turret:
        name = getTurretName(data->getInt("count", 1));
        break;
    case superMine:
        if (const std::string mine = getSuperMineName(resType); !mine.empty())
            name = mine;
        break;
    case warehouse:
        name = getWarehouseName();
        break;
    default:
        break;
    }
}
