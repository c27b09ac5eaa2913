/*
 * Reads one sign-in day and copies its two reward lists into arrays of its own.
 */
#include "model/DailyRwdInfo.h"

#include "engine/base/ValueDict.h"

DailyRwdInfo::DailyRwdInfo(ValueDict* entry) : reward(ValueArray::create()), vipReward(ValueArray::create())
{
    entry->read("day", day);
    entry->read("showDay", showDay);
    entry->read("multiple", multiple);
    entry->read("vipMultiple", vipMultiple);
    // Without the key, the array made above stays empty.
    if (const ValueArray* sent = entry->getArray("reward"))
        reward->addAll(sent);
    if (const ValueArray* sent = entry->getArray("vipReward"))
        vipReward->addAll(sent);
}
