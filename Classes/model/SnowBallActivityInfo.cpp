/*
 * Takes over the state of the snowball game. Counts and table entries that aren't sent stay as
 * they were, but a missing refresh time becomes 0.
 */
#include "model/SnowBallActivityInfo.h"

#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

// Without a list nothing changes; a short one leaves the later entries alone.
static void readTable(const ValueArray* sent, SnowBallActivityInfo::Table& table)
{
    for (int i = 0; sent && i < sent->count() && i < std::ssize(table); ++i)
        table[i] = sent->getInt(i);
}

void SnowBallActivityInfo::parse(const ValueDict* data)
{
    refreshTime = serverTimeIn(data, "refreshTime");
    data->read("ballCount", ballCount);
    data->read("maxThrowCount", maxThrowCount);
    data->read("todayThrowCount", todayThrowCount);
    readTable(data->getArray("goldArr"), goldArr);
    readTable(data->getArray("expArr"), expArr);
}
