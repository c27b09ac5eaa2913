/*
 * Keeps a friend's record up to date from data that may be partial. Nearly every field is read in
 * place, so a key that is missing leaves the old value, and one object can take many updates.
 * Where two keys feed one field, the order of the reads decides.
 */
#include "model/FriendInfo.h"

#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

FriendInfo* FriendInfo::create()
{
    auto* info = new FriendInfo;
    info->autorelease();
    return info;
}

FriendInfo* FriendInfo::create(ValueDict* data)
{
    FriendInfo* info = create();
    info->updateInfo(data);
    return info;
}

void FriendInfo::updateInfo(ValueDict* data)
{
    if (!data)
        return;
    data->read("pic", pic);
    data->read("picVer", picVer);
    data->read("serverId", serverId);
    data->read("relation", relation);
    data->read("vipEndTime", vipEndTime);
    data->read("allianceId", allianceId);
    data->read("vipLevel", vipLevel);
    data->read("uid", uid);
    data->read("crossFightSrcServerId", crossFightSrcServerId);
    data->read("offLineTime", offLineTime);
    if (data->has("lastUpRecruitTime"))
        lastUpRecruitTime = serverTimeIn(data, "lastUpRecruitTime");
    data->read("evalLevel", evalLevel);
    data->read("gmFlag", gmFlag);
    data->read("name", name);
    data->read("online", online);
    data->read("rank", rank);
    data->read("power", power);
    data->read("abbr", abbr);
    data->read("lang", lang);
    data->read("mainBuildingLevel", mainBuildingLevel);
    // Read after "relation", so "stat" wins if the data have both.
    data->read("stat", relation);
    recruitStat = data->getInt("recruitStat");
    // Comes after both reads of `relation`, since being recruited overrides them.
    if (recruitStat == 1 || recruitStat == 2)
        relation = recruited;
    data->read("description", description);
    // Likewise "friendUid" wins over "uid".
    data->read("friendUid", uid);
    data->read("intimacy", intimacy);
    // The old value is handed in as the fallback, so a missing key doesn't clear the flag.
    isVisit = data->getInt("isVisit", isVisit) != 0;
    data->read("type", type);
    data->read("fbid", fbid);
    data->read("level", level);
    canSend = data->getLong("canSend", canSend) != 0;
}
