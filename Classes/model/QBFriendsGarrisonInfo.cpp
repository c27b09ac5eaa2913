/*
 * Fills the record of a garrisoning friend and the settings row of a garrison from dictionaries.
 * The friend's record converts its end time to world seconds and looks up the type of its building
 * in `GlobalData`, so the player's buildings must be loaded before it is filled.
 */
#include "model/QBFriendsGarrisonInfo.h"

#include "engine/base/ValueDict.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"

QBFriendsGarrisonInfo::QBFriendsGarrisonInfo(ValueDict* data)
{
    setData(data);
}

void QBFriendsGarrisonInfo::setData(ValueDict* data)
{
    if (!data)
        return;
    uuid = data->getText("uuid");
    friendUid = data->getText("friendUid");
    name = data->getText("name");
    pic = data->getText("pic");
    abbr = data->getText("abbr");
    level = data->getInt("level");
    const long long end = data->getLong("endTime");
    const long long seconds = end < 100 ? end : end / 1000; // too short to be milliseconds
    // The zone's hours are added as seconds: 1700000000000 becomes 1700000000, and in zone 2 the
    // result is 1700007200.
    endTime = static_cast<int>(seconds + GlobalData::shared()->getTimeZone() * 3600);
    buildTypeId = uuid2buildTypeId(uuid);
}

int QBFriendsGarrisonInfo::uuid2buildTypeId(const std::string& uuid)
{
    // The map is not keyed by uuid, so it is searched from the start until one matches.
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (building.uuid == uuid)
            return building.type;
    }
    return 0;
}

QBFriendsGarrisonConfigInfo::QBFriendsGarrisonConfigInfo(ValueDict* row)
{
    setdata(row);
}

void QBFriendsGarrisonConfigInfo::setdata(ValueDict* row)
{
    if (!row)
        return;
    id = row->getInt("id");
    buildingtype = row->getInt("buildingtype");
    effect = row->getText("effect");
    name1 = row->getText("name1");
    name2 = row->getText("name2");
    name3 = row->getText("name3");
    level = row->getInt("level");
}
