/*
 * Takes a price from the shared resources at once and records what was really taken, so that it
 * can be summed up for others or returned after a refusal.
 */
#include "Net/command/PaysAhead.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "model/GlobalData.h"

#include <algorithm>

void PaysAhead::pay(int ResourceInfo::*resource, int amount)
{
    int& owned = GlobalData::shared()->resourceInfo.*resource;
    // Never takes more than there is: of 30 owned, a price of 50 takes and records 30. A negative
    // amount or a negative stock takes 0.
    const int taken = std::clamp(amount, 0, std::max(owned, 0));
    owned -= taken;
    m_resources.emplace_back(resource, taken);
}

void PaysAhead::addPrice(PaidAhead& sums) const
{
    for (const auto& [resource, amount] : m_resources)
        sums.resources.*resource += amount;
    for (const auto& [itemId, count] : m_items)
        sums.items[itemId] += count;
}

void PaysAhead::giveBack()
{
    if (m_resources.empty())
        return;
    // The record is emptied as it is read, so a second call returns nothing twice. Items are not
    // touched here.
    for (const auto& [resource, amount] : std::exchange(m_resources, {}))
        GlobalData::shared()->resourceInfo.*resource += amount;
    post(ResourceInfo::resourcesUpdate);
}
