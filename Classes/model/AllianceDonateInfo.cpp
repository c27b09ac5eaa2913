/*
 * Fills one ranking row from its dictionary, overwriting each field, and stamps it with the time
 * of the ranking it came with.
 */
#include "model/AllianceDonateInfo.h"

#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

AllianceDonateInfo* AllianceDonateInfo::create()
{
    auto* made = new AllianceDonateInfo();
    made->autorelease();
    return made;
}

void AllianceDonateInfo::update(ValueDict* entry, double time)
{
    name = entry->getText("name");
    uid = entry->getText("uid");
    donation = entry->getInt("donation");
    alliance_honor = entry->getInt("alliance_honor");
    x = entry->getInt("x");
    y = entry->getInt("y");
    rank = entry->getInt("rank");
    pic = entry->getText("pic");
    picVer = entry->getInt("picVer");
    // Only a positive time is converted to world seconds. Zero or less is kept as it is, so that
    // an unset time does not turn into a real one.
    refreshTime = time > 0 ? GlobalData::shared()->changeTime(integerOf(time)) : time;
}
