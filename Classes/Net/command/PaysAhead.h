#pragma once

#include "model/PaidAhead.h"

#include <utility>
#include <vector>

/** Of a command whose price leaves the player before the server hears of it. */
class PaysAhead
{
public:
    virtual ~PaysAhead() = default;
    /** Takes it now, as far as there is any. */
    void pay(int ResourceInfo::*resource, int amount);
    /** The items have left the bag already. */
    void noteItems(const std::vector<std::pair<int, int>>& idsAndCounts) { m_items = idsAndCounts; }
    void addPrice(PaidAhead& sums) const;

protected:
    /** The resources, after a refusal. */
    void giveBack();

private:
    std::vector<std::pair<int ResourceInfo::*, int>> m_resources;
    std::vector<std::pair<int, int>> m_items; // ids and counts
};
