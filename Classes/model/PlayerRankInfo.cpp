/*
 * Holds one row of a player ranking, made empty by `create` and filled from a dictionary by
 * `update`. A key that is absent leaves its field as it was, so a row can be updated in parts.
 */
#include "model/PlayerRankInfo.h"

#include "engine/base/ValueDict.h"

PlayerRankInfo* PlayerRankInfo::create()
{
    auto* made = new PlayerRankInfo();
    made->autorelease();
    return made;
}

void PlayerRankInfo::update(ValueDict* data)
{
    data->read("alliancename", allianceName);
    data->read("abbr", abbr);
    data->read("uid", uid);
    data->read("pic", pic);
    data->read("name", name);
    // The same key is read twice: here through a long, so that 3000000000 still fits the unsigned
    // field, and below as an int into `powerValue`.
    if (data->has("power"))
        power = static_cast<uint32_t>(data->getLong("power"));
    if (data->has("armyKill"))
        armyKill = static_cast<uint32_t>(data->getLong("armyKill"));
    data->read("level", level);
    data->read("picVer", picVer);
    data->read("exp", exp);
    data->read("itemId", itemId);
    data->read("power", powerValue);
}
