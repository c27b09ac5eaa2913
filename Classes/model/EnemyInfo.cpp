/*
 * Turns the server's notice of a hostile march into a record for the alert. Short data end after
 * the ids and the arrival; full data go on with the tiles, the strength and the attacker's lists.
 * Times come in milliseconds and are moved from the server's clock to the world's. A march of
 * zombies also leaves a mark in the local settings.
 */
#include "model/EnemyInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

namespace
{
std::string placeText(int index)
{
    const Point point = WorldController::getPointByIndex(index);
    return std::string(" x:") + CC_ITOA(point.x) + ", y:" + CC_ITOA(point.y);
}

int tileOr(const ValueDict* data, const char* key, int fallback)
{
    // Index 0 counts as not told, so it can't be given as a real tile here.
    const int index = data->getInt(key);
    return index != 0 ? index : fallback;
}

/** What is no dictionary reads as an empty one. */
std::vector<const ValueDict*> evenBroken(const ValueDict* data, const char* key)
{
    std::vector<const ValueDict*> entries;
    if (const ValueArray* list = data->getArray(key))
        for (RefObject* element : *list)
            entries.push_back(CCCommonUtils::castDict(element));
    return entries;
}
} // namespace

EnemyInfo::EnemyInfo(ValueDict* data)
{
    uuid = data->getText("uuid");
    uid = data->getText("uid");
    // Read before the check for a name, because the short form has an arrival too.
    setArrival(data->getDouble("arrivalTime"));
    if (!data->read("name", name))
        return;

    createTime = data->getDouble("createTime") / 1000;
    // Only a real time is moved to the world clock; a 0 would otherwise turn into a time that
    // looks valid.
    if (createTime > 0)
        createTime = GlobalData::shared()->changeTime(integerOf(createTime));
    xy = data->getInt("xy");
    xyText = placeText(xy);
    // `xy` has to be read by now, as it stands in for both the attacker's and the defender's tile.
    attXy = tileOr(data, "attXy", xy);
    attXyText = placeText(attXy);
    defXy = tileOr(data, "defXy", xy);
    defXyText = placeText(defXy);
    defType = data->getInt("defType");
    type = data->getInt("type");
    // The plain "level" counts only where there is no "monsterLevel".
    level = data->getInt("monsterLevel", data->getInt("level"));
    totalTroops = data->getInt("totalTroops");
    power = data->getInt("power");
    abbr = data->getText("abbr");
    pic = type == monsters ? "tile_pop_icon21" : data->getText("pic");
    allianceId = data->getText("allianceId");
    picVer = data->getInt("picVer");
    marchTime = static_cast<int>(data->getLong("marchTime") / 1000);
    monsterCount = data->getInt("monsterCount");
    monsterArmyInfo = data->getText("monsterArmyInfo");
    zombieTotalPower = data->getDouble("zombieTotalPower");
    teamId = data->getText("teamId");

    // The lists become maps by id, so of two entries with the same id the later one wins.
    for (const ValueDict* entry : evenBroken(data, "soldiers"))
        soldiers[entry->getInt("armyId")] = entry->getInt("count");
    for (const ValueDict* entry : evenBroken(data, "generals"))
        generals[entry->getText("genId")] = entry->getInt("level");
    for (const ValueDict* entry : evenBroken(data, "science"))
        science[entry->getInt("id")] = entry->getInt("level");
    for (const ValueDict* entry : evenBroken(data, "talent"))
        talent[entry->getInt("id")] = entry->getInt("level");
    for (const ValueDict* entry : evenBroken(data, "ability"))
        ability.push_back(entry->getInt("id"));

    // Reached by full data only, so `rawData` stays unset for the short form.
    rawData = data;
    if (type == zombies)
        UserDefaults::shared()->setText("ZombieAttack", "1"); // arms the HUD's warning
}

void EnemyInfo::setArrival(double serverMs)
{
    // The server's seconds are kept as well, since the next line changes only the copy for the
    // world clock.
    arrivalSeconds = static_cast<int>(integerOf(serverMs / 1000));
    arrivalTime = GlobalData::shared()->changeTime(arrivalSeconds);
}
