/*
 * Makes cooldown records and fills them from the server's data, with times in world seconds.
 */
#include "model/SkillCDInfo.h"

#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

SkillCDInfo* SkillCDInfo::create()
{
    auto* cooldown = new SkillCDInfo;
    cooldown->init();
    cooldown->autorelease();
    return cooldown;
}

void SkillCDInfo::parse(ValueDict* data)
{
    if (!data)
        return;
    data->read("uuid", uuid);
    data->read("ownerId", ownerId);
    data->read("skillId", skillId);
    // Without their keys these two become 0, whereas `actTime` keeps its value.
    startTime = worldTimeIn(data, "startTime");
    endTime = worldTimeIn(data, "endTime");
    readWorldTime(data, "actTime", actTime);
    data->read("stat", stat);
}
