/*
 * Follows a card from purchase to its last daily reward. The server's entry sets the state, and
 * the other methods move it on locally between entries.
 */
#include "model/MonthCardInfo.h"

#include "engine/base/ValueDict.h"

MonthCardInfo::MonthCardInfo(ValueDict* entry)
{
    setServerInfo(entry);
}

void MonthCardInfo::setServerInfo(ValueDict* entry)
{
    // Without an entry the id and the progress are cleared, while `buy`, `count` and `reward`
    // stay.
    if (!entry)
    {
        itemId.clear();
        times = 0;
        accepted = false;
        return;
    }
    itemId = entry->getText("itemId");
    times = entry->getInt("times");
    accepted = entry->getBool("accepted");
    buy = entry->getBool("available");
    entry->read("count", count);
    if (ValueArray* daily = entry->getArray("reward"))
        reward = daily;
}

bool MonthCardInfo::canReward()
{
    return buy && times < count;
}

bool MonthCardInfo::isAlreadyReward()
{
    return canReward() && !accepted;
}

void MonthCardInfo::resetCard()
{
    if (canReward())
        accepted = false;
}

void MonthCardInfo::addTime()
{
    ++times;
    // With a `count` of 30, the 29th reward leaves the card running and today's marked as taken;
    // the 30th makes this false and ends the card.
    accepted = canReward();
    if (accepted)
        return;
    // That was its last reward.
    buy = false;
    times = 0;
}

void MonthCardInfo::buyCard()
{
    // A running card keeps its progress.
    if (buy)
        return;
    times = 0;
    accepted = false;
    buy = true;
}
