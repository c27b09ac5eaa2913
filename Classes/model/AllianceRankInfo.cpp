/*
 * Copies a server record into a ranking row; with read, as for icon and holdTileNum, a missing key
 * leaves the earlier value standing.
 */
#include "model/AllianceRankInfo.h"

#include "model/Clamped.h"

AllianceRankInfo* AllianceRankInfo::create()
{
    auto* made = new AllianceRankInfo();
    made->autorelease();
    return made;
}

void AllianceRankInfo::update(ValueDict* data)
{
    allianceName = data->getText("alliancename");
    abbr = data->getText("abbr");
    uid = data->getText("uid");
    data->read("icon", icon);
    // The field has 32 unsigned bits, so a larger number is clamped instead of wrapping.
    readClamped(data, "fightpower", fightPower);
    data->read("holdTileNum", holdTileNum);
    leader = data->getText("leader");
    memberCount = data->getInt("nums");
    readClamped(data, "armyKill", armyKill);
}
