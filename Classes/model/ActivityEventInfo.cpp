/*
 * Takes over what the server sends about the running score event. A message may be partial, so a
 * missing key leaves its field as it was.
 */
#include "model/ActivityEventInfo.h"

#include "engine/base/ValueDict.h"
#include "model/ServerTime.h"

static void readRanks(const ValueDict* event, const char* key, CCSafeObject<ValueArray>& ranks)
{
    if (event->has(key))
        ranks = event->getArray(key);
    // After a parse both lists exist, even if the server never sent one.
    if (!ranks)
        ranks = ValueArray::create();
}

void ActivityEventInfo::parse(ValueDict* event)
{
    if (!event)
        return;
    readWorldTime(event, "readyTime", readyTime);
    readWorldTime(event, "beginTime", beginTime);
    readWorldTime(event, "endTime", endTime);
    event->read("id", id);
    event->read("events", events);
    event->read("target", target);
    event->read("reward", reward);
    // The server counts phases from 0.
    if (event->read("curPhase", curPhase))
        ++curPhase;
    // Raised only when just read, or a partial message would raise the stored number again. A sent
    // 4 is kept as 5.
    if (event->read("maxPhase", maxPhase))
        ++maxPhase;
    readRanks(event, "rankReward", m_rankReward);
    readRanks(event, "totalRankReward", m_totalRankReward);
}

void ActivityEventInfo::reset()
{
    readyTime = beginTime = endTime = 0;
    id.clear();
    events.clear();
    target.clear();
    reward.clear();
    curPhase = maxPhase = 0;
    // Emptied in place: whoever holds the array from getRankReward() sees it empty too.
    if (m_rankReward)
        m_rankReward->clear();
    if (m_totalRankReward)
        m_totalRankReward->clear();
}
